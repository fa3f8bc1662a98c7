using ContentBuilder;

/// <summary>A content folder of its own for one test, and what the builder makes of it.</summary>
internal sealed class Sources : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("content-").FullName;

    public string Output => Path.Combine(_root, "built");

    /// <summary>Gives templates and records the game's classes.</summary>
    public string References { get; }

    public Sources()
    {
        References = Path.Combine(_root, "references");
        File.WriteAllLines(References, [typeof(Kernova.Configs.IConfig).Assembly.Location]);
    }

    public string PathOf(string file) => Path.Combine(_root, "content", file);

    public void Write(string file, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(PathOf(file))!);
        File.WriteAllText(PathOf(file), text);
    }

    public ContentError[] Build() =>
        [.. ContentBuilder.Build.Run(new Workshop(Path.Combine(_root, "content"), Output, Path.Combine(_root, "stamps")), References)];

    public FileStream Open(string built) => File.OpenRead(Path.Combine(Output, built));

    public bool Has(string built) => File.Exists(Path.Combine(Output, built));

    public DateTime TimeOf(string built) => File.GetLastWriteTimeUtc(Path.Combine(Output, built));

    public void Dispose() => Directory.Delete(_root, recursive: true);
}
