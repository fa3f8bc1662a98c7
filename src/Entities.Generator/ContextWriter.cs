using System.Linq;

namespace Entities.Generator;

/// <summary>Writes the classes of one context. Its components are numbered in the order given.</summary>
internal sealed class ContextWriter(ContextModel context, IReadOnlyList<ComponentModel> components)
{
    public string Name => context.Name;

    public string Namespace => context.Namespace;

    public string PropertyName => context.PropertyName;

    public IReadOnlyList<ComponentModel> Components => components;

    public string Write()
    {
        var code = new Code(Namespace);
        WriteLookup(code);
        WriteMatcher(code);
        WriteContext(code);
        WriteEntity(code);
        return code.ToString();
    }

    private void WriteLookup(Code code)
    {
        code.Open($"public static class {Name}ComponentsLookup");
        for (var index = 0; index < components.Count; index++)
            code.Line($"public const int {components[index].ShortName} = {index};");
        code.Line($"public const int TotalComponents = {components.Count};");
        code.Line($"public static readonly string[] componentNames = [{string.Join(", ", components.Select(component => $"\"{component.ShortName}\""))}];");
        code.Line($"public static readonly global::System.Type[] componentTypes = [{string.Join(", ", components.Select(component => $"typeof(global::{component.FullName})"))}];");
        code.Close();
    }

    private void WriteMatcher(Code code)
    {
        var matcher = $"global::Entities.Matcher<{Name}Entity>";
        code.Open($"public static class {Name}Matcher");
        code.Line($"private static readonly {matcher} _matcher = new({Name}ComponentsLookup.componentNames);");
        code.Line($"public static {matcher} AllOf(params int[] indices) => _matcher.AllOf(indices);");
        code.Line($"public static {matcher} AllOf(params {matcher}[] matchers) => _matcher.AllOf(matchers);");
        code.Line($"public static {matcher} AnyOf(params int[] indices) => _matcher.AnyOf(indices);");
        code.Line($"public static {matcher} AnyOf(params {matcher}[] matchers) => _matcher.AnyOf(matchers);");
        for (var index = 0; index < components.Count; index++)
        {
            var name = components[index].ShortName;
            code.Line($"private static {matcher}? _matcher{name};");
            code.Line($"public static {matcher} {name} => _matcher{name} ??= _matcher.AllOf({index});");
        }

        code.Close();
    }

    private void WriteContext(Code code)
    {
        var flags = Enumerable.Range(0, components.Count).Where(index => components[index].IsFlag);
        code.Open($"public sealed partial class {Name}Context() : global::Entities.Context<{Name}Entity>(info)");
        code.Line($"private static readonly global::Entities.ContextInfo info = new(\"{Name}\", {Name}ComponentsLookup.componentNames, " +
            $"{Name}ComponentsLookup.componentTypes, [{string.Join(", ", flags)}]);");
        for (var index = 0; index < components.Count; index++)
            if (components[index].IsUnique)
                WriteUnique(code, components[index], index);
        code.Close();
    }

    private void WriteUnique(Code code, ComponentModel component, int index)
    {
        var (name, lowerName, matcher) = (component.ShortName, component.LowerName, $"{Name}Matcher.{component.ShortName}");
        code.Line();
        code.Line($"public {Name}Entity? {lowerName}Entity => GetHolder({matcher});");
        if (component.IsFlag)
        {
            code.Open($"public bool is{name}");
            code.Line($"get => {lowerName}Entity is not null;");
            code.Line("set");
            code.Line("{");
            code.Line($"var holder = {lowerName}Entity;");
            code.Line("if (value && holder is null) CreateEntity().is" + name + " = true;");
            code.Line("else if (!value) holder?.Destroy();");
            code.Close();
            code.Close();
            return;
        }

        var (parameters, arguments) = (Code.Parameters(component), Code.Arguments(component));
        code.Line($"public global::{component.FullName} {lowerName} => RequireHolder({matcher}).{lowerName};");
        code.Line($"public bool has{name} => {lowerName}Entity is not null;");
        code.Open($"public {Name}Entity Set{name}({parameters})");
        code.Line($"var holder = CreateHolder({matcher}, {index});");
        code.Line($"holder.Add{name}({arguments});");
        code.Line("return holder;");
        code.Close();
        code.Open($"public void Replace{name}({parameters})");
        code.Line($"if ({lowerName}Entity is {{ }} holder) holder.Replace{name}({arguments});");
        code.Line($"else Set{name}({arguments});");
        code.Close();
        code.Line();
        code.Line($"public void Remove{name}() => RequireHolder({matcher}).Destroy();");
    }

    private void WriteEntity(Code code)
    {
        var shared = components.Where(component => component.Contexts.Count > 1).Select(component => ", I" + component.ShortName);
        code.Open($"public sealed partial class {Name}Entity : global::Entities.Entity{string.Concat(shared)}");
        for (var index = 0; index < components.Count; index++)
        {
            if (components[index].IsFlag)
                WriteFlag(code, components[index], index);
            else
                WriteValued(code, components[index], index);
        }

        code.Close();
    }

    private static void WriteFlag(Code code, ComponentModel component, int index)
    {
        var instance = component.LowerName + "Component";
        code.Line($"public static readonly global::{component.FullName} {instance} = new();");
        code.Line($"public bool is{component.ShortName} {{ get => HasComponent({index}); set => SetFlag({index}, value, {instance}); }}");
    }

    private static void WriteValued(Code code, ComponentModel component, int index)
    {
        var (name, type) = (component.ShortName, "global::" + component.FullName);
        code.Line($"public {type} {component.LowerName} => ({type})GetComponent({index});");
        code.Line($"public bool has{name} => HasComponent({index});");
        foreach (var action in new[] { "Add", "Replace" })
        {
            code.Open($"public void {action}{name}({Code.Parameters(component)})");
            code.Line($"var component = ({type})CreateComponent({index});");
            foreach (var member in component.Members.Items)
                code.Line($"component.{member.Name} = {member.Parameter};");
            code.Line($"{action}Component({index}, component);");
            code.Close();
        }

        code.Line();
        code.Line($"public void Remove{name}() => RemoveComponent({index});");
    }
}
