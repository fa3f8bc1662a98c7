using System.Reflection;
using Kernova.UI.Setup;
using Kernova.Utils.Reflection;

namespace Kernova.UI.Editor;

/// <summary>Finds templates that don't go with the setup they are named after. The build and the tests ask.</summary>
public static class UIPrefabsCheck
{
    private static readonly Dictionary<string, Type> Setups = ReflectHelper.GetDerivedTypes(typeof(AbstractSetup))
        .Where(static type => !type.IsAbstract).ToDictionary(AbstractSetup.KeyName);

    /// <summary>The keys of all that can be opened.</summary>
    /// <param name="isFallback">Only what must be there even without the packages of the interface.</param>
    /// <param name="baseSetups">For the key of each setup that of the one it derives from.</param>
    public static IReadOnlyList<string> GatherAllSetups(bool isFallback, out IReadOnlyDictionary<string, string> baseSetups)
    {
        baseSetups = ReflectHelper.GetDerivedTypes(typeof(AbstractSetup))
            .ToDictionary(AbstractSetup.KeyName, static type => AbstractSetup.KeyName(type.BaseType!));
        return [.. Setups
            .Where(setup => !isFallback || AbstractSetup.IsFallback(setup.Value))
            .Select(static setup => setup.Key)
            .Order(StringComparer.Ordinal)];
    }

    /// <summary>The key of the setup that a template is made for; null when it is for none.</summary>
    public static string? GetSetupKey(SceneObject template) =>
        template.GetAll<UIBaseElement>().Select(static element => SetupOf(element.GetType())).FirstOrDefault(static setup => setup is not null) is { } setup
            ? AbstractSetup.KeyName(setup)
            : null;

    public static IEnumerable<string> FindFaults(string key, SceneObject? template)
    {
        if (!Setups.TryGetValue(key, out var setup))
            yield return $"There is no setup {key}.";
        else if (!template.IsAlive())
            yield return $"{key} has no template.";
        else if (!template.GetAll<UIBaseElement>().Exists(element => Accepts(element.GetType(), setup)))
            yield return $"{template.Name} can't show {key}: its root has no element for this setup.";
        else
        {
            foreach (string fault in template.GetAllInChildren<Component>(inactive: true).SelectMany(CheckScriptLinks))
                yield return fault;
        }
    }

    /// <summary>Whether there are pictures without one. Some get theirs only when the window opens, so the build does not ask.</summary>
    public static bool CheckImageLinks(SceneObject template)
    {
        var empty = template.GetAllInChildren<Image>(inactive: true).Where(static image => image.Sprite is null).ToList();
        foreach (var image in empty)
            EngineLog.Error($"image is null on {image.Owner.Path}");
        if (empty.Count > 0)
            EngineLog.Error($"image is null on {template.Name} window");
        return empty.Count > 0;
    }

    /// <summary>What a component can't do without, and its template doesn't give it.</summary>
    private static IEnumerable<string> CheckScriptLinks(Component component)
    {
        var nullability = new NullabilityInfoContext();
        for (var type = component.GetType(); type != typeof(Component) && type is not null; type = type.BaseType)
        {
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (field.IsDefined(typeof(AuthoredAttribute))
                    && field.GetValue(component) is null
                    && nullability.Create(field).WriteState == NullabilityState.NotNull)
                    yield return $"{component.Owner.Path}: {type.Name} lacks {field.Name}.";
            }
        }
    }

    private static bool Accepts(Type element, Type setup) => SetupOf(element)?.IsAssignableFrom(setup) == true;

    private static Type? SetupOf(Type? element)
    {
        for (; element is not null; element = element.BaseType)
        {
            if (element.IsGenericType && element.GetGenericTypeDefinition() == typeof(UISetupable<>))
                return element.GetGenericArguments()[0];
        }
        return null;
    }
}
