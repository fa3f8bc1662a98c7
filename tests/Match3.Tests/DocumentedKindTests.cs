using System.Text.RegularExpressions;
using Entities.Generator;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Match3.Tests;

public class DocumentedKindTests
{
    /// <summary>It is compiled among the game's own sources, for the entities get their typed members from all components together.</summary>
    [Fact]
    public void The_blocker_in_the_docs_compiles_as_it_stands()
    {
        string docs = File.ReadAllText(SourceTree.Path("docs/content.md"));
        string example = Regex.Match(docs, @"```csharp\n(namespace Match3\.Elements;.*?)```", RegexOptions.Singleline).Groups[1].Value;
        Assert.Contains("CrateKind", example);

        string game = SourceTree.Path("src/Mirel");
        string usings = Directory.GetFiles(Path.Combine(game, "obj"), "Mirel.GlobalUsings.g.cs", SearchOption.AllDirectories).MaxBy(File.GetLastWriteTimeUtc)!;
        var sources = Directory.GetFiles(game, "*.cs", SearchOption.AllDirectories).Where(file => !file.StartsWith(Path.Combine(game, "obj"), StringComparison.Ordinal));
        var options = new CSharpParseOptions(LanguageVersion.Latest);
        var tree = CSharpSyntaxTree.ParseText(example, options);
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Where(static path => Path.GetFileName(path) is not ("Mirel.dll" or "Common.dll" or "Match3.Tests.dll"))
            .Select(static path => MetadataReference.CreateFromFile(path));
        var compilation = CSharpCompilation.Create("example",
            [tree, .. sources.Append(usings).AsParallel().Select(file => CSharpSyntaxTree.ParseText(File.ReadAllText(file), options, file))],
            references, new CSharpCompilationOptions(OutputKind.ConsoleApplication, nullableContextOptions: NullableContextOptions.Enable, allowUnsafe: true));
        CSharpGeneratorDriver.Create([new EntitiesGenerator().AsSourceGenerator()], parseOptions: options).RunGeneratorsAndUpdateCompilation(compilation, out var whole, out _);

        Assert.Empty(whole.GetSemanticModel(tree).GetDiagnostics().Where(static found => found.Severity >= DiagnosticSeverity.Warning));
    }
}
