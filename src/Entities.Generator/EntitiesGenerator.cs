using System.Collections.Generic;
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Entities.Generator;

/// <summary>
/// Writes, from the component classes, the typed layer over the entity framework: for each context its context, entity,
/// matcher and lookup class, an interface for each component that several contexts share, and the set of all contexts.
/// </summary>
[Generator]
public sealed class EntitiesGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var components = context.SyntaxProvider
            .CreateSyntaxProvider(
                static (node, _) => LooksLikeComponent(node),
                static (syntax, cancellation) => syntax.SemanticModel.GetDeclaredSymbol((ClassDeclarationSyntax)syntax.Node, cancellation) is INamedTypeSymbol type
                    ? ComponentModel.From(type)
                    : null)
            .Where(static component => component is not null)
            .Collect();

        context.RegisterSourceOutput(components, static (output, found) => Generate(output, found!));
    }

    /// <summary>Few classes pass, so that the compiler's model is asked about little more than the components.</summary>
    private static bool LooksLikeComponent(SyntaxNode node) =>
        node is ClassDeclarationSyntax { AttributeLists.Count: > 0, BaseList: { } bases } &&
        bases.Types.Any(static type => type.Type switch
        {
            GenericNameSyntax generic => generic.Identifier.ValueText.EndsWith("Component", StringComparison.Ordinal),
            IdentifierNameSyntax name => name.Identifier.ValueText == "IComponent",
            _ => false,
        });

    private static void Generate(SourceProductionContext output, ImmutableArray<ComponentModel> found)
    {
        if (found.IsEmpty)
            return;

        var components = found.OrderBy(component => component.FullName, StringComparer.OrdinalIgnoreCase).ToList();
        var contexts = components.SelectMany(component => component.Contexts.Items).Distinct()
            .OrderBy(context => context.Name, StringComparer.OrdinalIgnoreCase)
            .Select(context => new ContextWriter(context, [.. components.Where(component => component.Contexts.Items.Contains(context))]))
            .ToList();

        foreach (var context in contexts)
            output.AddSource($"{context.Name}.g.cs", context.Write());
        output.AddSource("SharedComponents.g.cs", ContextsWriter.WriteInterfaces(
            contexts[0].Namespace, components.Where(component => component.Contexts.Count > 1)));
        output.AddSource("Contexts.g.cs", ContextsWriter.WriteContexts(contexts));
    }
}
