using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder;

/// <summary>
/// Runs the steps of a build side by side and skips those whose sources have not changed since they last succeeded.
/// For that it keeps, outside the output folder, a small stamp for each step: the state of its sources and the files it wrote.
/// </summary>
public sealed class Workshop(string source, string output, string stamps)
{
    private static readonly string Builder = typeof(Workshop).Module.ModuleVersionId.ToString();

    private readonly ConcurrentBag<ContentError> _errors = [];
    private readonly List<(string Name, IReadOnlyList<string> Sources, Action<Written> Make)> _steps = [];

    public string Source { get; } = Path.GetFullPath(source);

    public string Output { get; } = Path.GetFullPath(output);

    /// <summary>The source files of a folder in a fixed order; none when there is no such folder.</summary>
    public IReadOnlyList<string> Files(string folder, string pattern)
    {
        var path = Path.Combine(Source, folder);
        if (!Directory.Exists(path))
            return [];
        var files = Directory.GetFiles(path, pattern, SearchOption.AllDirectories);
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    /// <summary>The name a file goes by in the game: its path below the folder, without extension.</summary>
    public string NameOf(string file, string folder) =>
        Path.ChangeExtension(Path.GetRelativePath(Path.Combine(Source, folder), file), null).Replace('\\', '/');

    public void Step(string name, IReadOnlyList<string> sources, Action<Written> make)
    {
        if (sources.Count > 0)
            _steps.Add((name, sources, make));
    }

    /// <returns>The mistakes found. Steps that found any run again next time.</returns>
    public IReadOnlyCollection<ContentError> Run()
    {
        Directory.CreateDirectory(stamps);
        foreach (var old in Directory.GetFiles(stamps).Except(_steps.Select(step => StampOf(step.Name))))
            Forget(old);
        Parallel.ForEach(_steps, step => Run(step.Name, step.Sources, step.Make));
        return [.. _errors.OrderBy(error => error.File, StringComparer.Ordinal).ThenBy(error => error.Line)];
    }

    private void Run(string name, IReadOnlyList<string> sources, Action<Written> make)
    {
        var stamp = StampOf(name);
        var state = StateOf(sources);
        if (File.Exists(stamp) && File.ReadAllLines(stamp) is [var known, .. var made] && known == state && made.All(File.Exists))
            return;
        Forget(stamp);
        var written = new Written(Output);
        try
        {
            make(written);
            File.WriteAllLines(stamp, [state, .. written.Files]);
        }
        catch (ContentError error)
        {
            _errors.Add(error);
        }
        catch (AggregateException errors) when (errors.InnerExceptions.All(error => error is ContentError))
        {
            foreach (var error in errors.InnerExceptions)
                _errors.Add((ContentError)error);
        }
    }

    private static void Forget(string stamp)
    {
        if (!File.Exists(stamp))
            return;
        foreach (var file in File.ReadAllLines(stamp).Skip(1))
            File.Delete(file);
        File.Delete(stamp);
    }

    private string StampOf(string name) => Path.Combine(Path.GetFullPath(stamps), name.Replace('/', '+'));

    private static string StateOf(IReadOnlyList<string> sources)
    {
        var state = new StringBuilder(Builder);
        foreach (var file in sources)
        {
            var info = new FileInfo(file);
            state.Append($"|{file}|{info.Length}|{info.LastWriteTimeUtc.Ticks}");
        }
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(state.ToString())));
    }
}

/// <summary>Where a step puts its files; remembers them, so that they go when their source goes.</summary>
public sealed class Written(string output)
{
    private readonly ConcurrentBag<string> _files = [];

    public IEnumerable<string> Files => _files;

    public string PathOf(string name)
    {
        var path = Path.Combine(output, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        _files.Add(path);
        return path;
    }

    public FileStream Create(string name) => File.Create(PathOf(name));
}
