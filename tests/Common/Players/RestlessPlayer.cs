using System.Numerics;
using Kernova.Utils;
using Match3;
using Match3.ECS.Extensions;
using Match3.Hud;
using Match3.Infrastructure;
using Mirel.Travel;

namespace Common;

/// <summary>One run of the game with somebody who can't sit still.</summary>
public sealed class RestlessPlayer : IDisposable
{
    /// <summary>So many deeds without any change on the screen, and the player is stuck.</summary>
    private const int Patience = 600;

    /// <summary>Deeds between two looks at the memory; the first ones fill caches.</summary>
    private const int Measured = 3000;

    private const long AllowedGrowth = 40_000_000;

    private static readonly (int Width, int Height)[] Sizes = [(1280, 720), (1920, 1080), (900, 900), (2560, 1024), (640, 360)];

    private readonly Random _random;
    private readonly FastGame _game = new();
    private readonly Queue<string> _log = [];
    private readonly PressWatch _presses;
    private readonly SceneWatch _scenes;
    private string? _fault;
    private long _size;

    /// <summary>Deeds since the screen has last changed.</summary>
    private int _unchanged;

    public RestlessPlayer(Random random)
    {
        _random = random;
        ChangeSize();
        _game.Failed += fault => _fault ??= fault;
        (_presses, _scenes) = (new PressWatch(Step), new SceneWatch());
    }

    public int Deeds { get; private set; }

    /// <summary>Neither gives up nor quits, and tells now and then how large the game is.</summary>
    public bool Stays { get; init; }

    public void Dispose() => _game.Dispose();

    /// <returns>What went wrong; null when the player has had enough, or has quit, or pulled the plug.</returns>
    public string? Play(Func<bool> isEnough)
    {
        string scene = "";
        for (; _fault is null && !_game.HasQuit && !isEnough(); _unchanged++)
        {
            Act();
            Deeds++;
            for (int frames = _random.Next(3, 40); frames > 0 && !_game.HasQuit; frames--)
                Step();
            if (scene != (scene = Describe()))
                _unchanged = 0;
            _game.IsWaitingForOthers = !ScreenButtons.All.Any() || _unchanged > Patience / 2;
            if (_unchanged == Patience)
                _fault = $"Nothing leads on from {scene} {Why()}";
            if (Deeds % Measured == 0)
                Measure();
            if (!Stays && _random.Next(4000) == 0)
                break;
        }
        return _fault is null ? null : $"{_fault}\nBefore:\n  {string.Join("\n  ", _log)}";
    }

    /// <summary>What the player sees changes with it.</summary>
    private static string Describe()
    {
        var state = Contexts.sharedInstance.state;
        string board = ObjectScene.CurrentM3Level is not null && state.hasMoves
            ? $"level with {state.moves.Count} moves"
            : $"{ObjectScene.CurrentSceneType}{(ObjectScene.IsTellingStory ? " in a scene" : "")}";
        return $"{board}: {string.Join(", ", ScreenButtons.All.Select(static button => button.Owner.Path).Order(StringComparer.Ordinal))}";
    }

    /// <summary>Who keeps the player from the place.</summary>
    private static string Why() =>
        $"(held by {string.Join(", ", Mirel.Location.WorldInteraction.Instance.GetWorldInteractionDisablers)}; windows: {Kernova.UI.InterfaceController.Instance.HasActiveWindows}; loading: {ObjectScene.IsSceneLoading})";

    private void Measure()
    {
        long size = GC.GetTotalMemory(forceFullCollection: true);
        if (Stays)
            Console.WriteLine($"{DateTime.Now:T} {Deeds} deeds, {size >> 20} MB in use, {Environment.WorkingSet >> 20} MB in all");
        if (_size == 0)
            _size = size;
        else if (size > _size + AllowedGrowth)
            _fault ??= $"The memory grew from {_size >> 20} to {size >> 20} MB";
    }

    private void Act()
    {
        // Who is led by the hand mostly follows.
        if (UIBorder.Instance?.Owner.Get<M3GuiHelper>()?.WantedGesture is var (start, end) && _random.Next(3) == 0)
        {
            Drag("Follows", start, end);
            return;
        }
        switch (_random.Next(20))
        {
            case 0 when !Stays && _random.Next(4) == 0:
                Note("Escape");
                Input.Press(Key.Escape);
                Input.Release(Key.Escape);
                break;
            case 1 when _random.Next(5) == 0:
                ChangeSize();
                Note($"The screen is {Screen.Width} x {Screen.Height} now");
                break;
            case 2 when _random.Next(20) == 0:
                int hours = _random.Next(1, 40);
                SynchronousDateTime.DebugTimeShift += hours * 3600;
                Note($"{hours} hours pass");
                break;
            case <= 3:
                Drag("Drags", SomePlace(), SomePlace());
                break;
            case <= 6:
                Tap("Taps", SomePlace());
                break;
            case <= 13 when IsBoardWaiting() && MoveAdviser.Find(Contexts.sharedInstance) is var (from, to):
                Drag("Swaps", BoardPlaces.ToScreen(from), BoardPlaces.ToScreen(to));
                break;
            default:
                if (ScreenButtons.All.ToList() is not { Count: > 0 } buttons || buttons[_random.Next(buttons.Count)] is not { } button)
                    break;
                if (_random.Next(10) == 0 && button.IsInReach)
                    Press(button);
                else
                    Tap(button.Owner.Path, button.ScreenPlace);
                break;
        }
    }

    private void ChangeSize()
    {
        var (width, height) = Sizes[_random.Next(Sizes.Length)];
        Screen.Resize(width, height);
    }

    private static bool IsBoardWaiting() =>
        UIBorder.IsGameStarted && ObjectScene.CurrentM3Level is not null && !ObjectScene.IsSceneLoading && Contexts.sharedInstance.IsBoardCalmed();

    private void Step()
    {
        _game.Step();
        _fault ??= _scenes.Look();
    }

    private Vector2 SomePlace() => new(_random.Next(Screen.Width), _random.Next(Screen.Height));

    private void Tap(string what, Vector2 place)
    {
        Note($"{what} at {place.X:0} {place.Y:0}");
        for (int times = _random.Next(8) == 0 ? 2 : 1; times > 0; times--)
        {
            Input.Press(place);
            Step();
            Input.Release(place);
            Step();
        }
    }

    private void Press(Button button)
    {
        string path = button.Owner.Path;
        Note(path);
        if (!_presses.DoesSomething(button) && !_game.HasQuit)
            _fault ??= $"{path} does nothing";
    }

    private void Drag(string what, Vector2 from, Vector2 to)
    {
        Note($"{what} from {from.X:0} {from.Y:0} to {to.X:0} {to.Y:0}");
        Input.Press(from);
        Step();
        Input.Move((from + to) / 2);
        Step();
        Input.Move(to);
        Step();
        Input.Release(to);
    }

    /// <summary>What has led to a fault, not what was tried against it.</summary>
    private void Note(string deed)
    {
        if (_unchanged > 20)
            return;
        _log.Enqueue(deed);
        if (_log.Count > 60)
            _log.Dequeue();
    }
}
