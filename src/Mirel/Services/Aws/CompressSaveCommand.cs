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
    private const string FILES_INFO_FILE_NAME = "_filesInfo";
    private const string NOTIFICATIONS_FILE_NAME = "notifications";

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
                int code = CompressFacade.GetZipCompressor.CompressFile(LEVEL_OF_COMPRESSION, archive, file, append: true, NameOf(file));
                if (code == SUCCESS_CODE)
                    continue;
                Log.ErrorThreadSafe($"{file}: {Describe(code)}");
                // The game saves meanwhile, and its files change places.
                if (code != NOT_FOUND_CODE)
                    return;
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
        -3 => "could not read the input file",
        -4 => "error creating zip file",
        _ => $"unknown compress error code ={code}",
    };

    private static IEnumerable<string> FilesIn(string folder) =>
        Directory.Exists(folder) ? Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories) : [];

    private string NameOf(string file) => Path.GetRelativePath(_root, file).Replace('\\', '/');

    private string[] FindLastLog() => [.. FilesIn(_logs).OrderByDescending(File.GetLastWriteTimeUtc).Take(1)];

    private List<string> FindFiles()
    {
        string[] single = [FileSavePaths.SAVE_FILENAME, FileSavePaths.SAVE_FILENAME_TMP, FileSavePaths.SAVE_FILENAME_BACKUP, FileSavePaths.SAVE_FILENAME_FORMER, NOTIFICATIONS_FILE_NAME];
        return
        [
            .. FilesIn(Path.Combine(_root, ConfigsSysConsts.PACKED_CONFIGS_UPDATE_FOLDER)),
            .. FilesIn(Path.Combine(_root, ConfigsSysConsts.PACKED_ABTESTS_FOLDER)),
            .. FilesIn(_logs),
            .. single.Select(name => Path.Combine(_root, name)).Where(File.Exists),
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
