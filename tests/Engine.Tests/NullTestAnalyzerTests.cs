using Engine.Analyzers;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;

namespace EngineTests;

public class NullTestAnalyzerTests
{
    private static readonly string[] Faults =
    [
        "_lamp == null", "null != _lamp", "_lamp is null", "_lamp is not null", "_lamp is { }",
        "(_lamp ?? other) == other", "_lamp?.Name == \"a\"", "other == null",
    ];

    private static readonly string[] Sound =
    [
        "_lamp.Alive() == null", "_lamp.Alive()?.Name == \"a\"", "_lamp.IsAlive()", "_lamp == other", "_lamp is { Name: \"a\" }",
        "other.Find(\"a\") is null", "other.Parent is null", "perhaps is null", "_name is null",
    ];

    [Fact]
    public async Task Only_tests_that_miss_the_destroyed_are_faults()
    {
        string[] tests = [.. Faults, .. Sound];
        string source = $$"""
            #nullable enable
            using Engine;
            class C
            {
                SceneObject? _lamp = null;
                string? _name = null;
            {{string.Join('\n', tests.Select((test, i) => $"bool Test{i}(SceneObject other, SceneObject? perhaps) => {test};"))}}
            }
            """;
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Where(static path => Path.GetFileName(path) is "System.Runtime.dll" or "System.Private.CoreLib.dll" or "Engine.dll")
            .Select(static path => MetadataReference.CreateFromFile(path));
        var compilation = CSharpCompilation.Create("test", [CSharpSyntaxTree.ParseText(source)], references,
            new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary));
        Assert.Empty(compilation.GetDiagnostics().Where(static d => d.Severity == DiagnosticSeverity.Error));

        var found = await compilation.WithAnalyzers([new NullTestAnalyzer()]).GetAnalyzerDiagnosticsAsync();
        int firstLine = source.Split('\n').ToList().FindIndex(static line => line.Contains("Test0"));
        Assert.Equal(Faults, found.Select(d => tests[d.Location.GetLineSpan().StartLinePosition.Line - firstLine]).OrderBy(t => Array.IndexOf(tests, t)));
    }
}
