using System.Diagnostics.CodeAnalysis;

namespace Kernova.UI;

/// <summary>Keeps the buttons of one group in the order that the group lists.</summary>
/// <param name="order">Short names of the setups.</param>
public sealed class OrderedContainer(SceneObject container, List<string> order)
{
    private readonly List<(string Name, IBaseUIButton Button)> _attached = [];

    public bool CanAttach(string name) => order.Contains(name);

    /// <summary>One more of the same kind goes after the others.</summary>
    public void Attach(IBaseUIButton button, string name)
    {
        _attached.RemoveAll(static entry => entry.Button is Component { IsDestroyed: true });
        int place = _attached.FindIndex(entry => order.IndexOf(entry.Name) > order.IndexOf(name));
        if (place < 0)
            place = _attached.Count;
        _attached.Insert(place, (name, button));
        button.MainTransform.SetParent(container);
        button.MainTransform.Index = place;
    }

    public bool TryGetAttached(string key, [NotNullWhen(true)] out IBaseUIButton? button)
    {
        button = _attached.Find(entry => entry.Button is Component { IsDestroyed: false }
            && (entry.Name.EndsWith(key, StringComparison.Ordinal) || key.EndsWith(entry.Name, StringComparison.Ordinal))).Button;
        return button is not null;
    }
}
