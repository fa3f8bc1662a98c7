namespace Kernova.UI;

/// <summary>Shows something only where there is room for it.</summary>
[Requires(typeof(Area))]
public sealed class WideScreenOnly : Component
{
    [Authored] private SceneObject _shown;
    [Authored] private float _leastWidth;

    protected override void OnEnabled() => Update();

    protected override void OnFrame() => Update();

    private void Update() => _shown.Active = Owner.Area!.Size.X >= _leastWidth;
}
