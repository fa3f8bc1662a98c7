using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>
/// Reads one XML file: first the tree of objects and components, then their members, since references can point ahead.
/// What is wrong goes to the log as "file(line): what", and the rest is read on.
/// </summary>
internal sealed partial class TemplateReader(AssetFile file)
{
    private static readonly string[] Structure = ["name", "id", "template", "key"];
    private static readonly HashSet<AssetFile> BeingRead = [];

    private readonly Dictionary<string, object> _ids = [];
    private readonly List<(Component Component, XElement Element)> _made = [];
    private readonly List<Action> _fills = [];

    /// <param name="keep">Gets the asset before its members are filled, for references that come back to it.</param>
    public object? Read(Action<object> keep)
    {
        XElement root;
        try
        {
            using var stream = new MemoryStream(file.ReadBytes());
            root = XDocument.Load(stream, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException e)
        {
            EngineLog.Error($"{file}({e.LineNumber}): {e.Message}");
            return null;
        }
        BeingRead.Add(file);
        try
        {
            if (Build(root) is not { } asset)
                return null;
            keep(asset);
            foreach (var fill in _fills)
                fill();
            CheckRequired();
            (asset as DataAsset)?.OnLoaded();
            return asset;
        }
        finally
        {
            BeingRead.Remove(file);
        }
    }

    private object? Build(XElement root)
    {
        string name = Path.GetFileNameWithoutExtension(file.Path);
        if (root.Name.LocalName == "Scene")
            return new SceneTemplate(name, [.. root.Elements().Select(e => BuildObject(e, null))]);
        if (IsObject(root))
            return BuildObject(root, null);
        if (FindClass(root, typeof(DataAsset)) is not { } type)
            return null;
        var data = (DataAsset)Activator.CreateInstance(type, nonPublic: true)!;
        data.Name = name;
        _fills.Add(() => Fill(data, root));
        return data;
    }

    private static bool IsObject(XElement element) =>
        element.Attribute("name") is not null || element.Name.LocalName is "Object" or "Use";

    private SceneObject BuildObject(XElement element, SceneObject? parent)
    {
        if (element.Name.LocalName == "Use")
            return BuildUse(element, parent);
        var made = SceneObject.CreateOriginal((string?)element.Attribute("name") ?? "");
        if (made.Name.Length == 0)
            Report(element, "an object needs a name");
        Join(made, parent);
        var component = element.Name.LocalName == "Object" ? null : AddComponent(element, made);
        Remember(element, (object?)component ?? made);
        Place(element, made, component);
        BuildInside(element, made);
        return made;
    }

    /// <summary>Among the interface everything has an area.</summary>
    private static void Join(SceneObject made, SceneObject? parent)
    {
        made.SetParent(parent);
        if (parent?.Area is not null)
            made.GetOrAdd<Area>();
    }

    /// <summary>Child objects have a name; what has none is a component.</summary>
    private void BuildInside(XElement element, SceneObject owner)
    {
        foreach (var inner in element.Elements())
        {
            if (IsObject(inner))
            {
                BuildObject(inner, owner);
            }
            else if (AddComponent(inner, owner) is { } component)
            {
                Remember(inner, component);
                _fills.Add(() => Fill(component, inner));
            }
        }
    }

    private SceneObject BuildUse(XElement element, SceneObject? parent)
    {
        string path = (string?)element.Attribute("template") ?? "";
        string? name = (string?)element.Attribute("name");
        bool isCircle = BeingRead.Any(f => f.Package.FilesAt(path).Contains(f));
        var original = isCircle ? null : (SceneObject?)Assets.Resolve(typeof(SceneObject), path, file.Package);
        if (original is null)
            Report(element, isCircle ? $"template '{path}' is used inside itself" : $"there is no template '{path}'");
        var copy = original?.CopyAsOriginal() ?? SceneObject.CreateOriginal(name ?? path);
        copy.Name = name ?? copy.Name;
        Join(copy, parent);
        Remember(element, copy);
        Place(element, copy, null);
        if (original is not null)
            ChangeInside(element, copy);
        return copy;
    }

    /// <summary>Elements inside a used template say what is different there.</summary>
    private void ChangeInside(XElement element, SceneObject owner)
    {
        foreach (var inner in element.Elements())
        {
            if (inner.Name.LocalName == "Add")
                BuildInside(inner, owner);
            else if ((string?)inner.Attribute("name") is not { } name)
                Change(inner, owner, isNamed: false);
            else if (owner.Find(name) is { } target)
                Change(inner, target, isNamed: true);
            else
                Report(inner, $"the template has no '{name}'; new things stand in <Add>");
        }
    }

    /// <param name="isNamed">The element says which object it means, and so can place it and change what lies in it.</param>
    private void Change(XElement element, SceneObject target, bool isNamed)
    {
        string kind = element.Name.LocalName;
        Component? component = null;
        if (kind != "Object")
        {
            if (FindClass(element, typeof(Component)) is not { } type)
                return;
            component = (Component?)(target.Get(type) ?? (isNamed ? null : target.GetInChildren(type)));
            if (component is null)
            {
                Report(element, $"the template has no {kind} there; new things stand in <Add>");
                return;
            }
        }
        Remember(element, (object?)component ?? target);
        if (component is not null && !isNamed)
        {
            _fills.Add(() => Fill(component, element));
            return;
        }
        Place(element, target, component);
        ChangeInside(element, target);
    }

    private Component? AddComponent(XElement element, SceneObject owner)
    {
        if (FindClass(element, typeof(Component)) is not { } type)
            return null;
        // One that another component has brought along is meant, not a second.
        var component = owner.Components.FirstOrDefault(c => c.GetType() == type && _made.TrueForAll(m => m.Component != c)) ?? owner.Add(type);
        _made.Add((component, element));
        return component;
    }

    private Type? FindClass(XElement element, Type mustBe)
    {
        try
        {
            var type = ClassNames.Find(element.Name.LocalName, mustBe);
            if (type is null)
                Report(element, $"there is no {mustBe.Name} class {element.Name.LocalName}");
            return type;
        }
        catch (InvalidDataException e)
        {
            Report(element, e.Message);
            return null;
        }
    }

    private void Remember(XElement element, object target)
    {
        if (element.Attribute("id") is { } id && !_ids.TryAdd(id.Value, target))
            Report(id, $"there are two with the id '{id.Value}'");
    }

    /// <summary>Attributes of a named element belong to the object, to its component, or to its area among the interface.</summary>
    private void Place(XElement element, SceneObject owner, Component? component)
    {
        foreach (var attribute in element.Attributes())
        {
            string name = attribute.Name.LocalName;
            if (Structure.Contains(name))
                continue;
            object target = owner;
            var member = Members.Of(typeof(SceneObject)).Find(name);
            if (member is null && component is not null)
                (target, member) = (component, Members.Of(component.GetType()).Find(name));
            if (member is null && Members.Of(typeof(Area)).Find(name) is { } place)
                (target, member) = (owner.GetOrAdd<Area>(), place);
            if (member is null)
                Report(attribute, $"{element.Name.LocalName} has no member '{name}'");
            else
                _fills.Add(() => Set(target, member, attribute));
        }
    }

    private void Fill(object target, XElement element)
    {
        var members = Members.Of(target.GetType());
        foreach (var attribute in element.Attributes())
        {
            string name = attribute.Name.LocalName;
            if (members.Find(name) is { } member)
                Set(target, member, attribute);
            else if (!Structure.Contains(name))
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

    private void Set(object target, Member member, XAttribute attribute) => Try(attribute, () =>
    {
        if (member.Get(target) is ListenerList listeners)
            listeners.Bind(ReadCall(attribute.Value));
        else
            member.Set(target, ReadText(member.Type, attribute.Value));
    });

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

    [GeneratedRegex(@"^#(?<id>[^.]+)\.(?<method>\w+)(\((?<argument>.*)\))?$")]
    private static partial Regex CallPattern();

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

    /// <summary>Texts, lists and plain data start empty; everything else that must not be empty has to be given.</summary>
    private void CheckRequired()
    {
        foreach (var (component, element) in _made)
        {
            foreach (var member in Members.Of(component.GetType()).All)
            {
                if (member.Type.IsValueType || !member.CanWrite || member.Get(component) is not null || !member.IsRequired)
                    continue;
                if (MakeEmpty(member.Type) is { } empty)
                    member.Set(component, empty);
                else
                    Report(element, $"{component.GetType().Name} needs a value for '{member.Name}'");
            }
        }
    }

    private static object? MakeEmpty(Type type)
    {
        if (type == typeof(string))
            return "";
        if (ItemType(type) is { } item)
            return MakeList(type, item, []);
        bool isData = !type.IsAbstract && !typeof(IMortal).IsAssignableFrom(type) && !AssetKinds.IsAsset(type);
        return isData && type.GetConstructor(Type.EmptyTypes) is { } constructor ? constructor.Invoke(null) : null;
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

    private void Report(IXmlLineInfo place, string problem) => EngineLog.Error($"{file}({place.LineNumber}): {problem}");
}
