namespace Mirel.Quests.Ui;

public enum QuestPointerType
{
    /// <summary>A pin whose tip touches the place.</summary>
    DEFAULT_ICON = 0,
    LEFT_ICON = 1,
    RIGHT_ICON = 2,
    UP_ICON = 3,
    BOTTOM_ICON = 4,
}

/// <summary>Follows a place of the world over the screen. At its edges it stays, with an arrow towards the place, beside buttons and signs.</summary>
public sealed class UIMainQuestPointer : Component
{
    private const float LeftMargin = 40, RightMargin = 40, TopMargin = 120, BottomMargin = 50;

    /// <summary>So far from the edges the picture steps aside for the buttons along them.</summary>
    private const float ButtonsAtSide = 74, ButtonsBelow = 118;

    /// <summary>One above the other.</summary>
    private const int MostSigns = 3;

    [Authored] private Image _imageComponent;

    private Vector3? _cachedPosition;
    private QuestPointerType _currentIconType;

    /// <summary>Written as a place of the world, read as the pointer's own on its canvas.</summary>
    public Vector3 Pos
    {
        get => Owner.LocalPosition;
        set
        {
            _cachedPosition = value;
            Follow(value);
        }
    }

    /// <summary>The place itself can be seen.</summary>
    public bool IsDefaultState => _currentIconType == QuestPointerType.DEFAULT_ICON;

    /// <summary>Where on a screen of this size it stands, and with which icon. Everything in units of the interface, from the lower left.</summary>
    public static (Vector2 Place, QuestPointerType Icon) Keep(Vector2 place, Vector2 screen)
    {
        var icon = QuestPointerType.DEFAULT_ICON;
        if (place.X <= LeftMargin)
            (place.X, icon) = (LeftMargin, QuestPointerType.LEFT_ICON);
        else if (place.X >= screen.X - RightMargin)
            (place.X, icon) = (screen.X - RightMargin, QuestPointerType.RIGHT_ICON);
        if (place.Y <= BottomMargin)
            (place.Y, icon) = (BottomMargin, QuestPointerType.BOTTOM_ICON);
        else if (place.Y >= screen.Y - TopMargin)
            (place.Y, icon) = (screen.Y - TopMargin, QuestPointerType.UP_ICON);
        return (place, icon);
    }

    private static Vector2 GetStepAside(Vector2 place, Vector2 screen)
    {
        var buttons = new Vector2(ButtonsAtSide, ButtonsBelow) * GrowingGroup.Growth;
        return Vector2.Clamp(place, new Vector2(LeftMargin, BottomMargin) + buttons, screen - new Vector2(RightMargin + buttons.X, TopMargin)) - place;
    }

    /// <summary>How far up it comes to stand above the signs and prices that it would cover, or down below them.</summary>
    /// <param name="place">From the middle of the screen, in units of the interface.</param>
    private float GetWayPastSigns(Vector2 place, Camera camera, bool isDown)
    {
        float unit = 2 * camera.HalfHeight / InterfaceCamera.ScreenSize.Y, way = 0;
        var picture = Rect.Around(camera.Owner.Position.AsVector2() + place * unit, _imageComponent.Owner.Area!.Size * unit);
        for (int signs = 0; signs < MostSigns && UITipBubblesController.Instance.FindBubble(picture) is { } sign; signs++)
        {
            float step = isDown ? sign.Y - picture.Top : sign.Top - picture.Y;
            picture = Rect.Around(picture.Center + new Vector2(0, step), picture.Size);
            way += step;
        }
        return way / unit;
    }

    protected override void OnLateFrame()
    {
        if (_cachedPosition is { } position)
            Follow(position);
    }

    private void Follow(Vector3 position)
    {
        if (Camera.Main.Alive() is not { } camera)
            return;
        var seen = camera.WorldToViewport(position).AsVector2();
        var (place, icon) = Keep(seen * InterfaceCamera.ScreenSize, InterfaceCamera.ScreenSize);
        Owner.LocalPosition = new Vector3(place - InterfaceCamera.ScreenSize / 2, 0);
        var aside = icon == QuestPointerType.DEFAULT_ICON ? Vector2.Zero : GetStepAside(place, InterfaceCamera.ScreenSize);
        if (icon != QuestPointerType.DEFAULT_ICON)
            aside.Y += GetWayPastSigns(Owner.LocalPosition.AsVector2() + aside, camera, icon == QuestPointerType.UP_ICON);
        _imageComponent.Owner.LocalPosition = new Vector3(aside, 0);
        if (icon != _currentIconType)
            ShowIcon(icon);
    }

    private void ShowIcon(QuestPointerType type)
    {
        _currentIconType = type;
        string icon = type switch
        {
            QuestPointerType.LEFT_ICON => "main_quest_icon_left",
            QuestPointerType.RIGHT_ICON => "main_quest_icon_right",
            QuestPointerType.UP_ICON => "main_quest_icon_up",
            QuestPointerType.BOTTOM_ICON => "main_quest_icon_down",
            _ => "main_quest_icon",
        };
        ImageLoader.Instance.SetSpriteToImage(_imageComponent, new TokenLibObject(icon, "questpointer"));
    }
}
