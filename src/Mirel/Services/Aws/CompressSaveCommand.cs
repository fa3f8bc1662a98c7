using System.Globalization;
using System.Text;
using Kernova.Saves;
using Kernova.Utils.Compress;
using Newtonsoft.Json.Linq;

namespace Kernova.AWS.S3;

/// <summary>Packs files of the player into one archive, under their names below the data folder.</summary>
public sealed class CompressSaveCommand(TypeSave type, string archive) : AbstractThreadedCommand
{
    private const int LEVEL_OF_COMPRESSION = 9;
    private const int SUCCESS_CODE = 1;
    private const int NOT_FOUND_CODE = -1;
    private const int NOT_READ_CODE = -3;
    private const string FILES_INFO_FILE_NAME = "_filesInfo";
    private const string NOTIFICATIONS_FILE_NAME = "notifications";

    /// <summary>The game saves meanwhile: for a moment a file is not at its place.</summary>
    private static readonly TimeSpan BetweenAttempts = TimeSpan.FromMilliseconds(100);

    private readonly string _root = Storage.DataFolder;
    private readonly string _logs = Log.GetLogDir;

    protected override void ThreadFunction()
    {
        File.Delete(archive);
        string list = Path.Combine(_root, FILES_INFO_FILE_NAME);
        try
        {
            foreach (string file in type == TypeSave.LastLog ? FindLastLog() : [.. FindFiles(), .. WriteList(list)])
            {
                int code = Pack(file);
                if (code is NOT_FOUND_CODE or NOT_READ_CODE)
                {
                    Thread.Sleep(BetweenAttempts);
                    code = Pack(file);
                }
                if (code == SUCCESS_CODE)
                    continue;
                if (code != NOT_FOUND_CODE)
                {
                    Log.ErrorThreadSafe($"{file}: {Describe(code)}");
                    return;
                }
                // The draft of a save that is whole by now, or an old log.
                Log.InfoThreadSafe($"{file}: {Describe(code)}");
            }
            Success = true;
        }
        finally
        {
            if (File.Exists(list))
                File.Delete(list);
        }
    }

    private static string Describe(int code) => code switch
    {
        NOT_FOUND_CODE => "could not find the input file",
        -2 => "could not allocate memory",
        NOT_READ_CODE => "could not read the input file",
        -4 => "error creating zip file",
        _ => $"unknown compress error code ={code}",
    };

    private static IEnumerable<string> FilesIn(string folder) =>
        Directory.Exists(folder) ? Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories) : [];

    private int Pack(string file) =>
        CompressFacade.GetZipCompressor.CompressFile(LEVEL_OF_COMPRESSION, archive, file, append: true, NameOf(file));

    private string NameOf(string file) => Path.GetRelativePath(_root, file).Replace('\\', '/');

    private string[] FindLastLog() => [.. FilesIn(_logs).OrderByDescending(File.GetLastWriteTimeUtc).Take(1)];

    private List<string> FindFiles()
    {
        string[] others = [FileSavePaths.SAVE_FILENAME_TMP, FileSavePaths.SAVE_FILENAME_BACKUP, FileSavePaths.SAVE_FILENAME_FORMER, NOTIFICATIONS_FILE_NAME];
        return
        [
            .. FilesIn(Path.Combine(_root, ConfigsSysConsts.PACKED_CONFIGS_UPDATE_FOLDER)),
            .. FilesIn(Path.Combine(_root, ConfigsSysConsts.PACKED_ABTESTS_FOLDER)),
            .. FilesIn(_logs),
            Path.Combine(_root, FileSavePaths.SAVE_FILENAME),
            .. others.Select(name => Path.Combine(_root, name)).Where(File.Exists),
            .. Directory.EnumerateFiles(_root, "Version_*"),
        ];
    }

    /// <summary>All files of the data folder with their sizes and times, also those that stay here. The support can do without it.</summary>
    private string[] WriteList(string path)
    {
        try
        {
            File.WriteAllText(path, DescribeFiles().ToString(), new UTF8Encoding(encoderShouldEmitUTF8Identifier: false));
            return [path];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.WarningThreadSafe("The list of files is left out:", e.Message);
            return [];
        }
    }

    private JObject DescribeFiles()
    {
        var list = new JObject();
        var groups = new NumberFormatInfo { NumberGroupSeparator = ".", NumberDecimalDigits = 0 };
        foreach (var file in FilesIn(_root).Select(static file => new FileInfo(file)))
        {
            list[file.FullName[_root.Length..]] = new JObject
            {
                ["size"] = file.Length.ToString("N", groups) + " bytes",
                ["lastTime"] = file.LastWriteTime.ToString("dd.MM.yyyy HH:mm:ss", CultureInfo.InvariantCulture),
            };
        }
        return list;
    }
}
