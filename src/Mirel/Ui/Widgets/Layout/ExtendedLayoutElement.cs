namespace UI.Custom;

/// <summary>Wishes for a width that goes with its height, or the other way round: whichever is set.</summary>
public sealed class ExtendedLayoutElement : LayoutElement
{
    /// <summary>The wish as a share of the side that is given.</summary>
    [Authored] private float _ratio = 1;

    protected override void OnEnabled()
    {
        Owner.Area!.SizeChanged += Resize;
        Resize();
    }

    protected override void OnDisabled() => Owner.Area!.SizeChanged -= Resize;

    private void Resize()
    {
        var size = Owner.Area!.Size;
        if (PreferredWidth > -1 && size.Y > 0)
            PreferredWidth = size.Y * _ratio;
        else if (PreferredWidth <= -1 && PreferredHeight > -1 && size.X > 0)
            PreferredHeight = size.X * _ratio;
    }
}
