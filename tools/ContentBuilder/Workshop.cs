using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder;

/// <summary>
/// Runs the steps of a build side by side and skips those whose sources have not changed since they last succeeded.
/// For that it keeps, outside the output folder, a small stamp for each step: the state of its sources and the files it wrote.
/// Stamps name no folder of this machine, so that what is built may be copied or moved.
/// </summary>
public sealed class Workshop(string source, string output, string stamps)
{
    private static readonly string Builder = typeof(Workshop).Module.ModuleVersionId.ToString();

    /// <summary>So many take long enough that people wonder.</summary>
    private const int ManySteps = 50;

    private readonly string _stamps = Path.GetFullPath(stamps);
    private readonly ConcurrentBag<ContentError> _errors = [];
    private readonly List<Step> _steps = [];

    /// <param name="Drawings">Sources of which only their size and place count: their first tags.</param>
    /// <param name="IsLast">Runs after all others, and only when they found no mistake.</param>
    private sealed record Step(string Name, IReadOnlyList<string> Sources, IReadOnlyList<string> Drawings, Action<Written> Make, bool IsLast)
    {
        /// <summary>Of the sources, as they are now.</summary>
        public string State { get; set; } = "";

        /// <summary>The sources that have changed since it last succeeded; null when that isn't known.</summary>
        public IReadOnlySet<string>? Changed { get; set; }
    }

    public string Source { get; } = Path.GetFullPath(source);

    public string Output { get; } = Path.GetFullPath(output);

    public KnownFiles Known { get; private init; } = new(Path.GetFullPath(stamps) + ".known");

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
    public Workshop Within(string source, string name) => new(source, Path.Combine(_stamps, name, "built"), Path.Combine(_stamps, name, "stamps")) { Known = Known };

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

    /// <summary>Files that the game takes as they are. They lie side by side there, so that one may move from folder to folder.</summary>
    public void Copy(params (string Folder, string Pattern)[] parts)
    {
        var files = parts.SelectMany(part => Files(part.Folder, part.Pattern).Select(file => (File: file, Name: Path.GetRelativePath(Path.Combine(Source, part.Folder), file)))).ToArray();
        Make("copies", [.. files.Select(static copied => copied.File)], written =>
        {
            foreach (var (file, name) in files)
            {
                var copy = written.PathOf(name);
                // To read both is quicker by far than to write one.
                if (!File.Exists(copy) || !File.ReadAllBytes(copy).AsSpan().SequenceEqual(File.ReadAllBytes(file)))
                    File.Copy(file, copy, overwrite: true);
            }
        });
    }

    /// <returns>The mistakes found. Steps that found any run again next time.</returns>
    public IReadOnlyCollection<ContentError> Run()
    {
        Directory.CreateDirectory(_stamps);
        foreach (var old in Directory.GetFiles(_stamps).Except(_steps.Select(step => StampOf(step.Name))))
            Forget(old);
        Run(_steps.Where(static step => !step.IsLast));
        if (_errors.IsEmpty)
            Run(_steps.Where(static step => step.IsLast));
        return [.. _errors.OrderBy(error => error.File, StringComparer.Ordinal).ThenBy(error => error.Line)];
    }

    private void Run(IEnumerable<Step> steps)
    {
        // Those with the most to read take longest: they begin first, so that none is left alone at the end.
        var changed = steps.Where(HasChanged).Select(static step => (Step: step, Length: step.Sources.Sum(static file => new FileInfo(file).Length)))
            .OrderByDescending(static work => work.Length).ToArray();
        using var terminal = changed.Length < ManySteps ? null : new Terminal();
        long done = 0, all = changed.Sum(static work => work.Length);
        Parallel.ForEach(Partitioner.Create(changed, EnumerablePartitionerOptions.NoBuffering), new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, work =>
        {
            terminal?.Tell("Drawing all pictures and computing all sounds", done, all);
            Run(work.Step);
            Interlocked.Add(ref done, work.Length);
        });
    }

    private bool HasChanged(Step step)
    {
        step.State = StateOf(step, file => Known[file]);
        if (ReadStamp(step) is not [var state, .. var made] || !made.All(file => File.Exists(Path.Combine(Output, file))))
            return true;
        if (state == step.State)
            return false;
        if (state == StateOf(step, Known.Former))
        {
            step.Changed = new HashSet<string>([
                .. step.Sources.Where(file => Known.Former(file)?.All != Known[file].All),
                .. step.Drawings.Where(file => Known.Former(file)?.FirstTag != Known[file].FirstTag),
            ]);
        }
        return true;
    }

    private void Run(Step step)
    {
        var stamp = StampOf(step.Name);
        var former = ReadStamp(step).Skip(1).ToArray();
        // Without a state it counts as not made, whenever the build ends.
        WriteStamp(stamp, ["", .. former]);
        var written = new Written(Output, step.Changed);
        var state = "";
        try
        {
            step.Make(written);
            // Else nobody knows which of its versions was used of a source that has changed meanwhile.
            if (step.Sources.All(Known.HasStayed))
                state = step.State;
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
        string[] made = [.. written.Files.Distinct().Select(file => Path.GetRelativePath(Output, file))];
        if (state != "")
            Delete(former.Except(made));
        WriteStamp(stamp, [state, .. state != "" ? made : former.Union(made)]);
    }

    /// <summary>Whole or not at all: a build can be killed at any moment.</summary>
    private static void WriteStamp(string stamp, IEnumerable<string> lines)
    {
        File.WriteAllLines(stamp + "~", lines);
        File.Move(stamp + "~", stamp, overwrite: true);
    }

    private void Forget(string stamp)
    {
        Delete(File.ReadLines(stamp).Skip(1));
        File.Delete(stamp);
    }

    private void Delete(IEnumerable<string> files)
    {
        foreach (var file in files)
            File.Delete(Path.Combine(Output, file));
    }

    private string[] ReadStamp(Step step) => StampOf(step.Name) is var stamp && File.Exists(stamp) ? File.ReadAllLines(stamp) : [];

    private string StampOf(string name) => Path.Combine(_stamps, name.Replace('/', '+'));

    private string StateOf(Step step, Func<string, Gist?> known)
    {
        var state = new StringBuilder(Builder);
        foreach (var file in step.Sources)
            state.Append(CultureInfo.InvariantCulture, $"|{Path.GetRelativePath(Source, file)}|{known(file)?.All}");
        foreach (var file in step.Drawings)
            state.Append(CultureInfo.InvariantCulture, $"|{Path.GetRelativePath(Source, file)}|{known(file)?.FirstTag}");
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(state.ToString())));
    }
}

/// <summary>Where a step puts its files; remembers them, so that they go when their source goes.</summary>
/// <param name="changed">See <see cref="Changed"/>.</param>
public sealed class Written(string output, IReadOnlySet<string>? changed = null)
{
    private readonly ConcurrentBag<string> _files = [];

    public IEnumerable<string> Files => _files;

    /// <summary>The sources that have changed since the files that lie there were made; null when all has to be made anew.</summary>
    public IReadOnlySet<string>? Changed => changed;

    public string PathOf(string name)
    {
        var path = Path.Combine(output, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        _files.Add(path);
        return path;
    }

    public FileStream Create(string name) => File.Create(PathOf(name));
}
