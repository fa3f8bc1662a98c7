namespace UI.Custom;

/// <summary>Two columns and five rows that fill a panel beside its slider.</summary>
public sealed class ExtendedGridLayoutGroupFlexible : Grid
{
    [Authored] private Area _mainRect;
    [Authored] private Area _sliderRect;

    protected override void OnEnabled() => CellSize = new Vector2((_mainRect.Size.X - _sliderRect.Size.X) / 2, _mainRect.Size.Y / 5);
}
