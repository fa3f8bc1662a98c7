using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace ContentBuilder;

/// <summary>
/// Runs the steps of a build side by side and skips those whose sources have not changed since they last succeeded.
/// For that it keeps, outside the output folder, a small stamp for each step: the state of its sources and the files it wrote.
/// Stamps name no folder of this machine, so that what is built may be copied or moved.
/// </summary>
public sealed partial class Workshop(string source, string output, string stamps)
{
    private static readonly string Builder = typeof(Workshop).Module.ModuleVersionId.ToString();

    private readonly string _stamps = Path.GetFullPath(stamps);
    private readonly ConcurrentBag<ContentError> _errors = [];
    private readonly List<Step> _steps = [];

    /// <summary>What the files of this build hold, in short; of drawings also their first tags.</summary>
    private ConcurrentDictionary<string, (string All, string FirstTag)> _contents = [];

    /// <param name="Drawings">Sources of which only their size and place count: their first tags.</param>
    /// <param name="IsLast">Runs after all others, and only when they found no mistake.</param>
    private sealed record Step(string Name, IReadOnlyList<string> Sources, IReadOnlyList<string> Drawings, Action<Written> Make, bool IsLast);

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

    public IReadOnlyList<string> Folders(string folder, string pattern)
    {
        var path = Path.Combine(Source, folder);
        return Directory.Exists(path) ? Directory.GetDirectories(path, pattern, SearchOption.AllDirectories) : [];
    }

    /// <summary>A workshop for sources of their own, whose work is used here.</summary>
    public Workshop Within(string source, string name) => new(source, Path.Combine(_stamps, name, "built"), Path.Combine(_stamps, name, "stamps")) { _contents = _contents };

    /// <summary>All files that lie in the output folder.</summary>
    public string[] Built() => Directory.Exists(Output) ? Directory.GetFiles(Output, "*", SearchOption.AllDirectories) : [];

    /// <summary>The name a file goes by in the game: its path below the folder, without extension.</summary>
    public string NameOf(string file, string folder) =>
        Path.ChangeExtension(Path.GetRelativePath(Path.Combine(Source, folder), file), null).Replace('\\', '/');

    /// <summary>Something to make out of these sources; nothing when there are none.</summary>
    /// <param name="drawings">Further ones that matter only by their names, sizes and pivots.</param>
    public void Make(string name, IReadOnlyList<string> sources, Action<Written> make, IReadOnlyList<string>? drawings = null)
    {
        if (sources.Count > 0)
            _steps.Add(new Step(name, sources, drawings ?? [], make, IsLast: false));
    }

    /// <summary>Something that needs all the others made.</summary>
    public void Finish(string name, IReadOnlyList<string> sources, Action<Written> finish, IReadOnlyList<string>? drawings = null)
    {
        if (sources.Count > 0)
            _steps.Add(new Step(name, sources, drawings ?? [], finish, IsLast: true));
    }

    /// <summary>Files that the game takes as they are.</summary>
    public void Copy(string folder, string pattern)
    {
        foreach (var file in Files(folder, pattern))
        {
            var name = NameOf(file, folder) + Path.GetExtension(file);
            Make($"{folder}/{name}", [file], written => File.Copy(file, written.PathOf(name), overwrite: true));
        }
    }

    /// <returns>The mistakes found. Steps that found any run again next time.</returns>
    public IReadOnlyCollection<ContentError> Run()
    {
        Directory.CreateDirectory(_stamps);
        foreach (var old in Directory.GetFiles(_stamps).Except(_steps.Select(step => StampOf(step.Name))))
            Forget(old);
        // Those with the most to read take longest: they begin first, so that none is left alone at the end.
        var steps = _steps.Where(step => !step.IsLast).OrderByDescending(step => step.Sources.Sum(file => new FileInfo(file).Length));
        Parallel.ForEach(Partitioner.Create(steps, EnumerablePartitionerOptions.NoBuffering), new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, Run);
        if (_errors.IsEmpty)
            Parallel.ForEach(_steps.Where(step => step.IsLast), Run);
        return [.. _errors.OrderBy(error => error.File, StringComparer.Ordinal).ThenBy(error => error.Line)];
    }

    private void Run(Step step)
    {
        var stamp = StampOf(step.Name);
        var state = StateOf(step);
        if (File.Exists(stamp) && File.ReadAllLines(stamp) is [var known, .. var made] && known == state && made.All(file => File.Exists(Path.Combine(Output, file))))
            return;
        Forget(stamp);
        var written = new Written(Output);
        try
        {
            step.Make(written);
            File.WriteAllLines(stamp, [state, .. written.Files.Select(file => Path.GetRelativePath(Output, file))]);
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

    private void Forget(string stamp)
    {
        if (!File.Exists(stamp))
            return;
        foreach (var file in File.ReadAllLines(stamp).Skip(1))
            File.Delete(Path.Combine(Output, file));
        File.Delete(stamp);
    }

    private string StampOf(string name) => Path.Combine(_stamps, name.Replace('/', '+'));

    private string StateOf(Step step)
    {
        var state = new StringBuilder(Builder);
        foreach (var file in step.Sources)
            state.Append($"|{Path.GetRelativePath(Source, file)}|{_contents.GetOrAdd(file, Read).All}");
        foreach (var file in step.Drawings)
            state.Append($"|{Path.GetRelativePath(Source, file)}|{_contents.GetOrAdd(file, Read).FirstTag}");
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(state.ToString())));
    }

    private static (string All, string FirstTag) Read(string file)
    {
        var bytes = File.ReadAllBytes(file);
        return (Convert.ToHexString(SHA256.HashData(bytes)), Path.GetExtension(file) == ".svg" ? FirstTag().Match(Encoding.UTF8.GetString(bytes)).Value : "");
    }

    [GeneratedRegex("<svg[^>]*>")]
    private static partial Regex FirstTag();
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
