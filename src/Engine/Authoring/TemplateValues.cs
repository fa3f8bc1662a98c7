using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>Reads what a template's attributes and elements say of the members of its objects and components.</summary>
internal sealed partial class TemplateValues(AssetFile file)
{
    private static readonly string[] Structure = ["name", "id", "template", "key"];

    private readonly Dictionary<string, object> _ids = [];

    /// <summary>The attribute belongs to the tree, and is no member.</summary>
    public static bool IsStructure(string attribute) => Structure.Contains(attribute);

    /// <summary>Null for what has no empty value.</summary>
    public static object? MakeEmpty(Type type)
    {
        if (type == typeof(string))
            return "";
        if (ItemType(type) is { } item)
            return MakeList(type, item, []);
        bool isData = !type.IsAbstract && !typeof(IMortal).IsAssignableFrom(type) && !AssetKinds.IsAsset(type);
        return isData && type.GetConstructor(Type.EmptyTypes) is { } constructor ? constructor.Invoke(null) : null;
    }

    /// <summary>References find it by its id from now on.</summary>
    public void Remember(XElement element, object target)
    {
        if (element.Attribute("id") is { } id && !_ids.TryAdd(id.Value, target))
            Report(id, $"there are two with the id '{id.Value}'");
    }

    /// <summary>Sets the members that the element names, in attributes or in elements of their own.</summary>
    public void Fill(object target, XElement element)
    {
        var members = Members.Of(target.GetType());
        foreach (var attribute in element.Attributes())
        {
            string name = attribute.Name.LocalName;
            if (members.Find(name) is { } member)
                Set(target, member, attribute);
            else if (!IsStructure(name))
                Report(attribute, $"{target.GetType().Name} has no member '{name}'");
        }
        foreach (var inner in element.Elements())
        {
            if (members.Find(inner.Name.LocalName) is { } member)
                Try(inner, () => member.Set(target, ReadValue(member.Type, inner)));
            else
                Report(inner, $"{target.GetType().Name} has no member '{inner.Name.LocalName}'");
        }
    }

    public void Set(object target, Member member, XAttribute attribute) => Try(attribute, () =>
    {
        if (member.Get(target) is ListenerList listeners)
            listeners.Bind(ReadCall(attribute.Value));
        else
            member.Set(target, ReadText(member.Type, attribute.Value));
    });

    public void Report(IXmlLineInfo place, string problem) => EngineLog.Error($"{file}({place.LineNumber}): {problem}");

    /// <summary>An element as a value: a list or map of items, a text, or plain data with members of its own.</summary>
    private object? ReadValue(Type type, XElement element)
    {
        if (type != typeof(string) && ItemType(type) is { } item && (element.HasElements || element.IsEmpty))
            return MakeList(type, item, element.Elements().Select(e => Try(e, () => ReadValue(item, e))));
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
            return ReadMap(type, element);
        bool isText = !element.HasElements && element.Attributes().All(static a => a.Name.LocalName is "key" or "value");
        string text = (string?)element.Attribute("value") ?? element.Value;
        if (isText && text.Length > 0)
            return ReadText(type, text);
        if (isText)
            return type.IsValueType ? Activator.CreateInstance(type) : null;
        var own = element.Name.LocalName is "item" ? null : ClassNames.Find(element.Name.LocalName, type);
        object data = Activator.CreateInstance(own ?? type, nonPublic: true)!;
        Fill(data, element);
        return data;
    }

    private IDictionary ReadMap(Type type, XElement element)
    {
        var (keyType, valueType) = (type.GetGenericArguments()[0], type.GetGenericArguments()[1]);
        var map = (IDictionary)Activator.CreateInstance(type)!;
        foreach (var item in element.Elements())
        {
            Try(item, () =>
            {
                string key = (string?)item.Attribute("key") ?? throw new FormatException("an item of a map needs a key");
                map.Add(ReadText(keyType, key)!, ReadValue(valueType, item));
            });
        }
        return map;
    }

    private object? ReadText(Type type, string text)
    {
        if (type == typeof(string))
            return text;
        if (text.Length == 0)
            return type.IsValueType ? throw new FormatException($"a {type.Name} is missing") : null;
        if (text[0] == '#' && (type.IsInterface || typeof(IMortal).IsAssignableFrom(type)))
            return ReadReference(type, text[1..]);
        if (typeof(IMortal).IsAssignableFrom(type) || AssetKinds.IsAsset(type))
            return Assets.Resolve(type, text, file.Package) ?? throw new FormatException($"there is no {type.Name} '{text}'");
        if (ItemType(type) is { } item)
        {
            char separator = text.Contains(';') ? ';' : text.Contains(',') ? ',' : ' ';
            var parts = text.Split(separator, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            return MakeList(type, item, parts.Select(part => ReadText(item, part)));
        }
        return TextValues.Parse(type, text);
    }

    private object ReadReference(Type type, string id)
    {
        if (!_ids.TryGetValue(id, out object? target))
            throw new FormatException($"there is no id '{id}' in this file");
        if (type.IsInstanceOfType(target))
            return target;
        var owner = target as SceneObject ?? ((Component)target).Owner;
        return type == typeof(SceneObject) ? owner : owner.Get(type) ?? throw new FormatException($"'{id}' has no {type.Name}");
    }

    private BoundCall ReadCall(string text)
    {
        var parts = CallPattern().Match(text);
        if (!parts.Success)
            throw new FormatException($"'{text}' is no call; write #id.Method");
        string name = parts.Groups["method"].Value;
        if (!_ids.TryGetValue(parts.Groups["id"].Value, out object? target))
            throw new FormatException($"there is no id '{parts.Groups["id"].Value}' in this file");
        var candidates = target is SceneObject owner ? owner.Components : [(Component)target];
        foreach (var component in candidates)
        {
            if (component.Kind.FindMethod(name) is not { } method)
                continue;
            object? argument = parts.Groups["argument"] is { Success: true } given && method.GetParameters() is [var parameter]
                ? ReadText(parameter.ParameterType, given.Value)
                : null;
            return new BoundCall(component, method, argument);
        }
        throw new FormatException($"'{parts.Groups["id"].Value}' has no method {name}");
    }

    /// <summary>Of arrays, lists and the interfaces that arrays have; null for everything else.</summary>
    private static Type? ItemType(Type type)
    {
        if (type.IsArray)
            return type.GetElementType();
        if (!type.IsGenericType || type.GetGenericArguments() is not [var item])
            return null;
        return type.IsAssignableFrom(typeof(List<>).MakeGenericType(item)) ? item : null;
    }

    private static object MakeList(Type type, Type item, IEnumerable<object?> values)
    {
        var list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(item))!;
        foreach (object? value in values)
            list.Add(value ?? (item.IsValueType ? Activator.CreateInstance(item) : null));
        if (!type.IsArray)
            return list;
        var array = Array.CreateInstance(item, list.Count);
        list.CopyTo(array, 0);
        return array;
    }

    private void Try(XObject place, Action action) => Try(place, () =>
    {
        action();
        return null;
    });

    private object? Try(XObject place, Func<object?> action)
    {
        try
        {
            return action();
        }
        catch (Exception e)
        {
            Report(place, (e as TargetInvocationException)?.InnerException?.Message ?? e.Message);
            return null;
        }
    }

    [GeneratedRegex(@"^#(?<id>[^.]+)\.(?<method>\w+)(\((?<argument>.*)\))?$")]
    private static partial Regex CallPattern();
}
