using Kernova.Isometry;
using UI.Setup.Quests;

namespace Mirel.Story;

/// <summary>Brings whoever speaks in the location into view, with a bubble, and waits for a tap.</summary>
public sealed class CutsceneBubbleWindow : UIBaseWindow<CutsceneBubble>
{
    private const string CHARACTER_PREFIX = "character_";

    [Authored] private Button _buttonSkip;
    [Authored] private Button _buttonNext;
    [Authored] private Button _buttonTap;

    /// <summary>Stands in the world, beside the location.</summary>
    [Authored] private SceneObject _bubbleControllerPrefab;

    private DialogBubbleController _bubbleController = null!;

    /// <summary>Null once it has ended.</summary>
    private CutsceneBubble? _setup;

    public override bool IsReusable => true;

    public override void InitWith(CutsceneBubble? setup)
    {
        base.InitWith(setup);
        _setup = setup;
    }

    public override void OnShow()
    {
        base.OnShow();
        InterfaceController.Instance.TimePause(false);
        if (_setup is not { BubbleData: var data })
            return;
        var (position, cell) = GetBubblePosition(data);
        CameraController.Instance?.MoveCameraTo(cell, allowInteraction: false);
        _bubbleController.Owner.Active = true;
        _bubbleController.ShowBubble(position, Localization.String(data.MessageKey));
    }

    public override void OnHide()
    {
        _bubbleController.Alive()?.Owner.Active = false;
        base.OnHide();
    }

    /// <summary>However it closes, the story goes on.</summary>
    public override void Close()
    {
        var setup = _setup;
        _setup = null;
        base.Close();
        setup?.OnComplete(null, null);
    }

    public override void OnBackButtonPressed() => GoOn();

    public static LocationObject? FindCharacter(string id)
    {
        string name = CHARACTER_PREFIX + id;
        var found = LocationController.Current?.Objects.Where(obj => obj.SceneObject?.Name == name).Take(2).ToArray() ?? [];
        return found is [var character] ? character : null;
    }

    protected override void OnCreated()
    {
        ShowHideSoundEnabled = false;
        var bubble = _bubbleControllerPrefab.Copy();
        Game.Current.Scenes.Keep(bubble);
        _bubbleController = bubble.Get<DialogBubbleController>()!;
        _buttonSkip.Click.Add(Skip);
        _buttonNext.Click.Add(GoOn);
        _buttonTap.Click.Add(GoOn);
        CutsceneSkipButtonController.Instance.AddButton(_buttonSkip.Owner);
    }

    protected override void OnDestroyed()
    {
        if (CutsceneSkipButtonController.HasInstance())
            CutsceneSkipButtonController.Instance.RemoveButton(_buttonSkip.Owner);
        _bubbleController.Alive()?.Owner.Destroy();
    }

    private void GoOn()
    {
        var setup = _setup;
        _bubbleController.HideBubble(() =>
        {
            // A second tap comes too late.
            if (_setup == setup)
                Close();
        });
    }

    private void Skip()
    {
        var setup = _setup;
        _bubbleController.HideBubble(() =>
        {
            if (setup is null || _setup != setup)
                return;
            _setup = null;
            Close();
            setup.OnSkip?.Invoke();
        });
    }

    /// <returns>What the bubble points at, and where the camera goes.</returns>
    private static (Vector2 Position, Vector2 Cell) GetBubblePosition(CutsceneBubbleData data)
    {
        // Who has no place speaks from the middle of the screen.
        var middle = MainCamera?.Owner.Position ?? default;
        var place = (Position: new Vector2(middle.X, middle.Y), Cell: new Vector2(middle.X, middle.Y));
        if (data.Source is { } source)
        {
            if (source.IsDestroyed)
            {
                BugTrack.NotifyError(
                    BugData.Get(typeof(CutsceneBubbleWindow)).Add($"Try show Bubble on destroyed obj. Obj: {source} CutScene: {data.MessageKey}"));
            }
            else
            {
                place = PlaceOf(source);
            }
        }
        if (data.Icon is not { } icon)
            return place;
        if (!icon.HasIcon)
        {
            if (icon.Pos is { } cell)
            {
                var world = Iso.FromLocationToWorld(cell);
                place = (world - new Vector2(0, Iso.CellY * 0.5f), world);
            }
        }
        else if ((icon.Id == TokenCutsceneIcon.AVATAR ? LocationController.Current?.Avatar.GetAvatarObject() : FindCharacter(icon.Id)) is { } character)
        {
            place = PlaceOf(character);
        }
        return (place.Position + (Vector2)(icon.Offset ?? new(0, 0)), place.Cell);
    }

    private static (Vector2, Vector2) PlaceOf(LocationObject speaker)
    {
        var bubble = speaker.GetBubblePosition();
        return (new Vector2(bubble.X, bubble.Y), Iso.FromLocationToWorld(speaker.Position));
    }
}
