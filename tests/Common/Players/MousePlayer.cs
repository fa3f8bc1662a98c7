using System.Globalization;
using System.Numerics;
using Kernova.Localizations;
using Kernova.UI;
using Kernova.Utils;
using Mirel.App;
using Mirel.Crafting;
using Mirel.Economy;
using Mirel.Location;
using Mirel.Quests;
using Mirel.Travel;
using Mirel.Tutorial;

namespace Common;

/// <summary>
/// Sees what a player sees, and does everything with its hand: what windows offer, what Ilvie and the board tell, and otherwise the next task.
/// </summary>
public sealed class MousePlayer : StoryPlayer
{
    /// <summary>What leads on in a window, in the order of its worth.</summary>
    private static readonly string[] Forward = ["Skip", "Take", "Next", "Tap", "Repair", "Ok", "Start", "Go", "Close", "Cancel"];

    /// <summary>More moves cost crystals: who has lost gives up.</summary>
    private static readonly string[] ForwardInLevel = ["Skip", "Take", "Tap", "Ok", "Close", "Next", "Go", "Cancel"];

    /// <summary>After so many taps somebody looks for another button.</summary>
    private const int Patience = 20;

    /// <summary>Where a thing may be tapped, in parts of its size: first in its middle.</summary>
    private static readonly Vector2[] Parts = [.. from y in Enumerable.Range(-4, 9) from x in Enumerable.Range(-4, 9) orderby x * x + y * y select new Vector2(x + 5, y + 5) / 10];

    /// <summary>Nobody hits a pixel.</summary>
    private static readonly Vector2[] Corners = [new(-4, -4), new(4, -4), new(-4, 4), new(4, 4)];

    private readonly Hand _hand;
    private readonly bool _isHasty;
    private readonly Random _random = new(1);
    private (Vector2 From, Vector2 To)? _told;
    private float _rest;
    private int _scrolls;

    /// <summary>The last button in a window, and how often it was tapped in a row.</summary>
    private (string Name, int Times) _led;

    /// <summary>The title of what is to come out of the cauldron.</summary>
    private string? _wanted;

    /// <summary>It was let go over the cauldron, and perhaps has missed it.</summary>
    private bool _isDropped;

    public MousePlayer(Hand hand, bool isHasty)
    {
        (_hand, _isHasty) = (hand, isHasty);
        EngineLog.Written += Hear;
    }

    public string LastDeed { get; private set => (field, Deeds) = (value, Deeds + 1); } = "";

    public int Deeds { get; private set; }

    public void Frame()
    {
        _hand.Frame();
        _rest -= Time.RealDelta;
        if (_hand.IsBusy || _rest > 0)
            return;
        _rest = _isHasty ? 0.15f : 0.8f;
        if (_isHasty && _random.Next(8) == 0)
        {
            Fidget();
        }
        else if (Craft())
        {
            // Nobody has to point at the recipe.
            _told = null;
        }
        else if (_told is var (from, to))
        {
            _told = null;
            if (from == to)
                Tap("what is pointed at", from);
            else
                _hand.Drag(from, to);
        }
        else if (!Rest() && !LeadOn() && CanActInPlace())
        {
            Missing = null;
            if (GlobalQuestManager.Instance.GetActiveQuest() is { } quest)
                Act(quest);
            else if (HasSeenAll)
                PlayLevel();
            else
                Travel();
            if (Missing is not null)
                LastDeed = "misses " + Missing;
        }
    }

    protected override void Interact(LocationObject obj)
    {
        var shape = Game.Current.Scenes.FindAll<LocationObjectSerialized>().First(view => view.Identifier == obj.Identifier).Owner.GetAllInChildren<Collider>()
            .FirstOrDefault(static collider => collider.IsRunning)?.Bounds
            ?? new Bounds(new Vector3(obj.GetWorldCenter(), 0), new Vector3(obj.GetWorldCenter(), 0));
        var camera = Camera.Main!;
        foreach (var part in Parts)
        {
            var world = shape.Min + (shape.Max - shape.Min) * new Vector3(part, 0);
            var place = camera.WorldToScreen(world).AsVector2();
            if (!IsOnScreen(place) || !Corners.All(corner => IsOver(obj, place + corner)))
                continue;
            Tap(obj.Name, place);
            return;
        }
        // Not in sight: the place is moved under the finger.
        var center = new Vector2(Screen.Width, Screen.Height) / 2;
        var way = center - camera.WorldToScreen(shape.Center).AsVector2();
        // The place slides on after a quick drag: the same one again could miss for ever.
        way *= 0.4f + 0.6f * _random.NextSingle();
        LastDeed = $"looks for {obj.Name}";
        _hand.Drag(center, center + Vector2.Clamp(way, new Vector2(-350, -200), new Vector2(350, 200)));
    }

    protected override void Make(JConfigRecipe recipe)
    {
        _wanted = Localization.String(JConfigResource.Find(recipe.Result)!.Title);
        Interact(Place.Objects.FindByName("objects/shared/inv_cauldron_spawn")!);
    }

    protected override void PlayLevel()
    {
        if (Find("Play") is { } play)
            Tap("Play", play);
    }

    /// <summary>The recipe is brought to the middle, and its thing dragged into the cauldron.</summary>
    private bool Craft()
    {
        var scenes = Game.Current.Scenes;
        if (_wanted is null || scenes.FindAll<LocationCraftDropHandler>().FirstOrDefault(static cauldron => cauldron.Owner.ActiveInTree) is not { } cauldron)
            return false;
        if (_isDropped && !scenes.FindAll<LocationCraftItem>().Any(static item => item.Owner.ActiveInTree))
        {
            // It boils.
            (_wanted, _isDropped) = (null, false);
            return false;
        }
        var card = scenes.FindAll<LocationCraftItem>().FirstOrDefault(item =>
            item.Owner.ActiveInTree && item.Owner.GetAllInChildren<Text>().Any(text => text.Value.StartsWith(_wanted, StringComparison.Ordinal)));
        var camera = Canvas.Around(cauldron.Owner)!.TouchCamera!;
        var goal = camera.WorldToScreen(cauldron.Owner.Position).AsVector2();
        if (card?.Owner.GetInChildren<CanvasGroup>(inactive: true) is not { Owner.Active: true } visual)
        {
            // Further down in the list, or up again from its end.
            LastDeed = "scrolls to " + _wanted;
            _hand.Drag(new Vector2(200, goal.Y), new Vector2(200, goal.Y + (_scrolls++ % 20 < 10 ? 130 : -130)));
            _rest = 1;
            return true;
        }
        var place = camera.WorldToScreen(visual.Owner.Position).AsVector2();
        if (MathF.Abs(place.Y - camera.WorldToScreen(card.Owner.GetInParents<ListView>()!.Owner.Position).AsVector2().Y) > 40)
        {
            Tap(_wanted, place with { X = 200 });
            _rest = 1;
            return true;
        }
        LastDeed = "crafts " + _wanted;
        _hand.Drag(place with { X = 100 }, goal);
        _isDropped = true;
        _rest = 3;
        return true;
    }

    /// <summary>Who has no lives comes back later.</summary>
    private bool Rest()
    {
        if (!GameState.IsReady || ObjectScene.CurrentM3Level is not null || Portfolio.HasLives)
            return false;
        LastDeed = "comes back later";
        SynchronousDateTime.DebugTimeShift += (int)(Portfolio.LifeRestoreTime - SynchronousDateTime.UtcNowTimeStamp + 1);
        Portfolio.UpdateLivesRestore();
        return true;
    }

    /// <summary>Something is open, and is led on or closed.</summary>
    private bool LeadOn()
    {
        foreach (string name in ObjectScene.CurrentM3Level is null ? Forward : ForwardInLevel)
        {
            if (Find(name) is not { } place)
                continue;
            if (_led == (name, Patience))
            {
                // It may be another one that leads on.
                _led = default;
                continue;
            }
            _led = (name, _led.Name == name ? _led.Times + 1 : 1);
            Tap(name, place);
            return true;
        }
        return false;
    }

    private static bool CanActInPlace() =>
        GameState.IsReady && !ObjectScene.IsSceneLoading && ObjectScene.CurrentM3Level is null && LocationController.Current is not null
        && !InterfaceController.Instance.HasActiveWindows && !TutorialsManager.Instance.IsAnyTutorialActive();

    /// <summary>Where a button of this name can be tapped.</summary>
    private static Vector2? Find(string name)
    {
        var button = ScreenButtons.All.FirstOrDefault(button => button.IsNamed(name) && IsOnScreen(button.ScreenPlace) && button.IsInReach);
        return button?.ScreenPlace;
    }

    private static bool IsOver(LocationObject obj, Vector2 place)
    {
        var world = Camera.Main!.ScreenToWorld(place).AsVector2();
        return Game.Current.Touches.Find(place).Canvas is null
            && InteractionController.GetHitTransform(world)?.GetInParents<LocationObjectSerialized>()?.Identifier == obj.Identifier;
    }

    private static bool IsOnScreen(Vector2 place) => place.X > 4 && place.Y > 4 && place.X < Screen.Width - 4 && place.Y < Screen.Height - 4;

    private void Tap(string what, Vector2 place)
    {
        LastDeed = $"taps {what} at {place.X:0} {place.Y:0}";
        _hand.Tap(place);
        if (_isHasty && _random.Next(3) == 0)
            _rest = 0;
    }

    private void Fidget()
    {
        var place = new Vector2(_random.Next(Screen.Width), _random.Next(Screen.Height));
        LastDeed = "fidgets";
        switch (_random.Next(60))
        {
            case 0:
                _hand.Escape();
                break;
            case < 12:
                _hand.Drag(place, new Vector2(_random.Next(Screen.Width), _random.Next(Screen.Height)));
                break;
            default:
                _hand.Tap(place);
                break;
        }
    }

    /// <summary>The game tells good moves, and where somebody points: "Move 512 300 586 300", from the upper left.</summary>
    private void Hear(LogEntry entry)
    {
        int at = entry.Text.IndexOf("Move ", StringComparison.Ordinal);
        if (entry.Kind != LogKind.Info || at < 0)
            return;
        string[] parts = entry.Text[(at + 5)..].Split(' ');
        if (parts.Length != 4 || !parts.All(static part => int.TryParse(part, out _)))
            return;
        float[] numbers = [.. parts.Select(static part => float.Parse(part, CultureInfo.InvariantCulture))];
        _told = (new Vector2(numbers[0], Screen.Height - numbers[1]), new Vector2(numbers[2], Screen.Height - numbers[3]));
    }
}
