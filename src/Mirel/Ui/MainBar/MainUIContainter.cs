using Kernova.UI.Setup;
using UI.Setup.MainUI;

namespace Kernova.UI;

/// <summary>A button as the main bar needs it.</summary>
public interface IBaseUIButton
{
    SceneObject MainTransform { get; }
}

/// <summary>The buttons that lie over the world: groups with a fixed order, filled by the features.</summary>
public sealed class MainUIContainter : UIPanel<UIContainter>
{
    /// <summary>Counts where the config has no groups.</summary>
    [Authored] private List<ButtonsContainer> _containers = [];

    private List<OrderedContainer> _orderedContainers = [];

    public override void InitWith(UIContainter? setup)
    {
        _orderedContainers = [];
        if (JConfigMainUiContainer.Instance.Containers is not { } groups)
        {
            foreach (var group in _containers)
                AddGroup(group.Container, group.Components);
            return;
        }
        foreach (var group in groups)
        {
            if (group is null)
                Log.Error(GetType(), "container is null");
            else if (group.Components.Count > 0 && Owner.Find(group.Container) is null)
                Log.Error(GetType(), $"container transform {group.Container} not found on {Owner.Path}");
            else
                AddGroup(Owner.Find(group.Container), group.Components);
        }
    }

    /// <summary>Puts a new button into its group, at its place in the order.</summary>
    public void AcceptUIButton(IBaseUIButton button, AbstractMainButtonElement setup)
    {
        string name = setup.GetType().Name;
        if (_orderedContainers.Find(group => group.CanAttach(name)) is { } group)
            group.Attach(button, name);
        else
            EngineLog.Error($"MainButton {button} of setup {name} does not have place in UIContainer!");
    }

    public bool IsPlaceForButtonReserved(string setupName) => _orderedContainers.Exists(group => group.CanAttach(setupName));

    /// <summary>By short name or whole key.</summary>
    public IBaseUIButton? GetActiveButton(string setupKey)
    {
        foreach (var group in _orderedContainers)
        {
            if (group.TryGetAttached(setupKey, out var button))
                return button;
        }
        return null;
    }

    public void AcceptGameObject(SceneObject sceneObject) => sceneObject.SetParent(Owner);

    private void AddGroup(SceneObject? container, List<string> components)
    {
        if (container is not null && components.Count > 0)
            _orderedContainers.Add(new OrderedContainer(container, components));
    }
}

/// <summary>A group as the bar's template lists it.</summary>
public sealed class ButtonsContainer
{
    public SceneObject? Container;
    public List<string> Components = [];
}
