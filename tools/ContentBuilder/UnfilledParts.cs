using System.Reflection;
using System.Xml.Linq;
using Engine;

namespace ContentBuilder;

/// <summary>
/// Parts that components of templates can do without, and that none of the templates gives them: what they are made for can't be
/// seen anywhere. That is no fault, so the build only mentions them.
/// </summary>
public static class UnfilledParts
{
    public static void Tell(Assembly game, IEnumerable<string> templates)
    {
        var elements = templates.SelectMany(static file => XDocument.Load(file).Descendants()).ToArray();
        var used = elements.Select(static element => element.Name.LocalName).ToHashSet();
        var filled = elements.SelectMany(PartsOf).ToHashSet(StringComparer.OrdinalIgnoreCase);
        var optional = from type in game.GetTypes()
                       where type.IsSubclassOf(typeof(Component)) && used.Contains(type.Name)
                       from member in Members.Of(type).All
                       where member.IsDeclaredIn(game) && !member.Type.IsValueType && !member.IsRequired
                       group $"{type.Name}.{member.Name}" by $"{member}";
        foreach (var part in optional.Where(part => !part.Any(filled.Contains)).OrderBy(static part => part.Key, StringComparer.Ordinal))
            Console.WriteLine($"No template fills {part.Key}.");
    }

    /// <summary>What an element gives its component, as attributes or as elements below it.</summary>
    private static IEnumerable<string> PartsOf(XElement element) =>
        element.Attributes().Select(static part => part.Name).Concat(element.Elements().Select(static part => part.Name))
            .Select(part => $"{element.Name.LocalName}.{part.LocalName}");
}
