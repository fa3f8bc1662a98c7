using System.Collections.Immutable;
using Engine;
using Engine.Analyzers;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace EngineTests;

public class NullTestAnalyzerTests
{
    [Theory]
    [InlineData("_lamp == null", true)]
    [InlineData("null != _lamp", true)]
    [InlineData("_lamp is null", true)]
    [InlineData("_lamp is not null", true)]
    [InlineData("_lamp is { }", true)]
    [InlineData("(_lamp ?? other) == other", true)]
    [InlineData("_lamp?.Name == \"a\"", true)]
    [InlineData("other == null", true)]
    [InlineData("_lamp.Alive() == null", false)]
    [InlineData("_lamp.Alive()?.Name == \"a\"", false)]
    [InlineData("_lamp.IsAlive()", false)]
    [InlineData("_lamp == other", false)]
    [InlineData("_lamp is { Name: \"a\" }", false)]
    [InlineData("other.Find(\"a\") is null", false)]
    [InlineData("other.Parent is null", false)]
    [InlineData("perhaps is null", false)]
    [InlineData("_name is null", false)]
    public async Task OnlyTestsThatMissTheDestroyedAreFaults(string test, bool isFault)
    {
        string source = $$"""
            #nullable enable
            using Engine;
            class C
            {
                SceneObject? _lamp = null;
                string? _name = null;
                bool Test(SceneObject other, SceneObject? perhaps) => {{test}};
            }
            """;
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Append(typeof(SceneObject).Assembly.Location).Distinct().Select(static path => MetadataReference.CreateFromFile(path));
        var compilation = CSharpCompilation.Create("test", [CSharpSyntaxTree.ParseText(source)], references,
            new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary));
        Assert.Empty(compilation.GetDiagnostics().Where(static d => d.Severity == DiagnosticSeverity.Error));
        var found = await compilation.WithAnalyzers([new NullTestAnalyzer()]).GetAnalyzerDiagnosticsAsync();
        Assert.Equal(isFault, found.Any());
    }
}
