namespace Mirel.Quests.Ui;

/// <summary>Keeps its object in the middle of the room at the left of a page, and small enough for it.</summary>
public sealed class BesidePage : Component
{
    [Authored] private Area _page;

    /// <summary>That the object needs at its full size.</summary>
    [Authored] private float _width;

    protected override void OnLateFrame()
    {
        var screen = Owner.Parent!;
        float room = (_page.WorldRect.X - screen.Area!.WorldRect.X) / screen.WorldScale.X;
        Owner.Area!.AnchoredPosition = Owner.Area.AnchoredPosition with { X = room / 2 };
        Owner.LocalScale = new Vector3(Math.Min(1, room / _width));
    }
}
