using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>
/// Reads one XML file: first the tree of objects and components, then their members, since references can point ahead.
/// What is wrong goes to the log as "file(line): what", and the rest is read on.
/// </summary>
internal sealed class TemplateReader(AssetFile file)
{
    private static readonly HashSet<AssetFile> BeingRead = [];

    private readonly TemplateValues _values = new(file);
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
        _fills.Add(() => _values.Fill(data, root));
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
            _values.Report(element, "an object needs a name");
        Join(made, parent);
        var component = element.Name.LocalName == "Object" ? null : AddComponent(element, made);
        _values.Remember(element, (object?)component ?? made);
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
                _values.Remember(inner, component);
                _fills.Add(() => _values.Fill(component, inner));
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
            _values.Report(element, isCircle ? $"template '{path}' is used inside itself" : $"there is no template '{path}'");
        var copy = original?.CopyAsOriginal() ?? SceneObject.CreateOriginal(name ?? path);
        copy.Name = name ?? copy.Name;
        Join(copy, parent);
        _values.Remember(element, copy);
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
                _values.Report(inner, $"the template has no '{name}'; new things stand in <Add>");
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
                _values.Report(element, $"the template has no {kind} there; new things stand in <Add>");
                return;
            }
        }
        _values.Remember(element, (object?)component ?? target);
        if (component is not null && !isNamed)
        {
            _fills.Add(() => _values.Fill(component, element));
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
                _values.Report(element, $"there is no {mustBe.Name} class {element.Name.LocalName}");
            return type;
        }
        catch (InvalidDataException e)
        {
            _values.Report(element, e.Message);
            return null;
        }
    }

    /// <summary>Attributes of a named element belong to the object, to its component, or to its area among the interface.</summary>
    private void Place(XElement element, SceneObject owner, Component? component)
    {
        foreach (var attribute in element.Attributes())
        {
            string name = attribute.Name.LocalName;
            if (TemplateValues.IsStructure(name))
                continue;
            object target = owner;
            var member = Members.Of(typeof(SceneObject)).Find(name);
            if (member is null && component is not null)
                (target, member) = (component, Members.Of(component.GetType()).Find(name));
            if (member is null && Members.Of(typeof(Area)).Find(name) is { } place)
                (target, member) = (owner.GetOrAdd<Area>(), place);
            if (member is null)
                _values.Report(attribute, $"{element.Name.LocalName} has no member '{name}'");
            else
                _fills.Add(() => _values.Set(target, member, attribute));
        }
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
                if (TemplateValues.MakeEmpty(member.Type) is { } empty)
                    member.Set(component, empty);
                else if (TemplateValues.IsStructure(member.Name.ToLowerInvariant()))
                    _values.Report(element, $"'{member.Name}' is the object's own here: {component.GetType().Name} needs another name for its member");
                else
                    _values.Report(element, $"{component.GetType().Name} needs a value for '{member.Name}'");
            }
        }
    }
}
