namespace Match3.ECS.View;

/// <summary>Lets one picture drift behind all cells of darkness.</summary>
public sealed class DarknessViewController : MBSingleton<DarknessViewController>
{
    /// <summary>Parts of the picture for each cell.</summary>
    private const float _scale = 0.13f;

    private static readonly Vector2 Speed = new(0.009f, 0.003f);

    private readonly List<DarknessView> _darkness = [];
    private Vector2 _shift;

    public void AddToSpace(DarknessView darkness) => _darkness.Add(darkness);

    public void RemoveFromSpace(DarknessView darkness) => _darkness.Remove(darkness);

    protected override void OnFrame()
    {
        if (_darkness.Count == 0)
            return;
        _shift += Speed * Time.Delta;
        foreach (var darkness in _darkness)
        {
            var (x, y) = darkness.Position;
            darkness.Material.TextureOffset = new Vector2(_scale * x, -_scale * y) + _shift;
            darkness.Material.TextureScale = new Vector2(_scale);
        }
    }
}
