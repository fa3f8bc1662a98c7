namespace Mirel.Quests.Ui;

/// <summary>Keeps its object in the middle of the room at the left of a page, in high windows above it, and small enough for it.</summary>
public sealed class BesidePage : Component
{
    [Authored] private Area _page;

    /// <summary>That the object needs at its full size.</summary>
    [Authored] private float _width, _height;

    private float _middle;

    protected override void OnStart() => _middle = Owner.Area!.AnchoredPosition.Y;

    protected override void OnLateFrame()
    {
        var screen = Owner.Parent!;
        var (all, page, scale) = (screen.Area!.WorldRect, _page.WorldRect, screen.WorldScale.X);
        float left = (page.X - all.X) / scale, above = (all.Top - page.Top) / scale;
        bool isBeside = left / _width >= above / _height;
        Owner.Area!.AnchoredPosition = isBeside ? new(left / 2, _middle) : new((page.Center.X - all.X) / scale, (all.Top - all.Center.Y) / scale - above / 2);
        Owner.LocalScale = new Vector3(Math.Min(1, isBeside ? left / _width : above / _height));
    }
}
