using System.Linq;

namespace Entities.Generator;

/// <summary>Writes what spans the contexts.</summary>
internal static class ContextsWriter
{
    /// <summary>An interface for each shared component, so that one system can serve entities of several contexts.</summary>
    public static string WriteInterfaces(string ns, IEnumerable<ComponentModel> shared)
    {
        var code = new Code(ns);
        foreach (var component in shared)
        {
            var name = component.ShortName;
            code.Open($"public interface I{name} : global::Entities.IEntity");
            if (component.IsFlag)
            {
                code.Line($"bool is{name} {{ get; set; }}");
            }
            else
            {
                code.Line($"global::{component.FullName} {component.LowerName} {{ get; }}");
                code.Line($"bool has{name} {{ get; }}");
                code.Line($"void Add{name}({Code.Parameters(component)});");
                code.Line($"void Replace{name}({Code.Parameters(component)});");
                code.Line($"void Remove{name}();");
            }

            code.Close();
        }

        return code.ToString();
    }

    /// <summary>The set of all contexts, with the entity indexes and the look-ups through them.</summary>
    public static string WriteContexts(IReadOnlyList<ContextWriter> contexts)
    {
        var indexes = contexts.SelectMany(context => context.Components
                .SelectMany(component => component.Members.Items.Where(member => member.IsIndexed)
                    .Select(member => (Context: context, Component: component, Member: member))))
            .ToList();

        var code = new Code(contexts[0].Namespace);
        code.Open("public sealed partial class Contexts : global::Entities.IContexts");
        foreach (var name in indexes.Select(index => index.Component.ShortName).Distinct())
            code.Line($"public const string {name} = \"{name}\";");

        code.Open("public Contexts()");
        foreach (var context in contexts)
            code.Line($"{context.PropertyName} = new {context.Name}Context();");
        code.Line("InitializeEntityIndices();");
        code.Close();

        code.Line();
        foreach (var context in contexts)
            code.Line($"public {context.Name}Context {context.PropertyName} {{ get; set; }}");
        code.Line($"public global::Entities.Context[] allContexts => [{string.Join(", ", contexts.Select(context => context.PropertyName))}];");

        code.Open("public void InitializeEntityIndices()");
        foreach (var (context, component, member) in indexes)
            code.Line($"{context.PropertyName}.AddEntityIndex(new global::Entities.EntityIndex<{context.Name}Entity, {member.Type}>({component.ShortName}, " +
                $"{context.PropertyName}.GetGroup({context.Name}Matcher.{component.ShortName}), static component => ((global::{component.FullName})component).{member.Name}));");
        code.Close();
        code.Close();

        code.Open("public static class ContextsExtensions");
        foreach (var (context, component, member) in indexes)
            code.Line($"public static global::Entities.EntitySet<{context.Name}Entity> GetEntitiesWith{component.ShortName}(this {context.Name}Context context, {member.Type} {member.Name}) => " +
                $"((global::Entities.EntityIndex<{context.Name}Entity, {member.Type}>)context.GetEntityIndex(Contexts.{component.ShortName})).GetEntities({member.Name});");
        code.Close();
        return code.ToString();
    }
}
