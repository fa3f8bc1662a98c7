using System.Text.RegularExpressions;
using Entities.Generator;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Match3.Tests;

public partial class DocsTests
{
    /// <summary>They are compiled among the game's own sources, for the entities get their typed members from all components together.</summary>
    [Fact]
    public void The_classes_in_the_docs_compile_as_they_stand()
    {
        string game = SourceTree.Path("src/Mirel");
        string usings = Directory.GetFiles(Path.Combine(game, "obj"), "Mirel.GlobalUsings.g.cs", SearchOption.AllDirectories).MaxBy(File.GetLastWriteTimeUtc)!;
        var sources = Directory.GetFiles(game, "*.cs", SearchOption.AllDirectories).Where(file => !file.StartsWith(Path.Combine(game, "obj"), StringComparison.Ordinal));
        var options = new CSharpParseOptions(LanguageVersion.Latest);
        SyntaxTree[] examples = [.. FindExamples().Select(example => CSharpSyntaxTree.ParseText(example, options))];
        Assert.Equal(6, examples.Length);
        SyntaxTree[] own = [.. sources.Append(usings).AsParallel().Select(file => CSharpSyntaxTree.ParseText(File.ReadAllText(file), options, file))];
        var shown = examples.SelectMany(Classes).ToHashSet();
        Assert.Empty(own.AsParallel().SelectMany(file => Classes(file).Where(shown.Contains).Select(name => $"{file.FilePath}: the docs show a {name}, too. Give yours another name.")));
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Where(static path => Path.GetFileName(path) is not ("Mirel.dll" or "Common.dll" or "Match3.Tests.dll"))
            .Select(static path => MetadataReference.CreateFromFile(path));
        var compilation = CSharpCompilation.Create("examples",
            [.. examples, .. own],
            references, new CSharpCompilationOptions(OutputKind.ConsoleApplication, nullableContextOptions: NullableContextOptions.Enable, allowUnsafe: true));
        CSharpGeneratorDriver.Create([new EntitiesGenerator().AsSourceGenerator()], parseOptions: options).RunGeneratorsAndUpdateCompilation(compilation, out var whole, out _);

        // Members that a template fills are never null; .editorconfig says so for the game.
        Diagnostic[] problems = [.. examples.SelectMany(example => whole.GetSemanticModel(example).GetDiagnostics())
            .Where(static found => found.Severity >= DiagnosticSeverity.Warning && found.Id is not ("CS8618" or "CS0649"))];
        Assert.Empty(problems);
    }

    private static IEnumerable<string> Classes(SyntaxTree file) =>
        file.GetRoot().DescendantNodes(static node => node is CompilationUnitSyntax or BaseNamespaceDeclarationSyntax).OfType<TypeDeclarationSyntax>().Select(static type => type.Identifier.Text);

    /// <summary>A whole class, but for those that show one of the game's own. Without a namespace it could stand anywhere.</summary>
    private static IEnumerable<string> FindExamples() =>
        from file in Directory.GetFiles(SourceTree.Path("docs"), "*.md")
        from Match block in Example().Matches(File.ReadAllText(file))
        let code = block.Groups[1].Value
        where !code.Contains("class ConfigLevelsOrder")
        select code.StartsWith("namespace", StringComparison.Ordinal) ? code : $"using UI.Setup.Story;\nnamespace Mirel.Debuggers;\n{code}";

    [GeneratedRegex(@"```csharp\n((?:namespace|public sealed class).*?)```", RegexOptions.Singleline)]
    private static partial Regex Example();
}
