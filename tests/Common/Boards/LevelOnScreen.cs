using Match3;
using Match3.ECS;
using Match3.ECS.Extensions;
using Match3.Hud;
using Match3.Infrastructure;

namespace Common;

/// <summary>The match-3 scene with a level in it, in a game that the caller steps; with or without a window.</summary>
public sealed class LevelOnScreen
{
    private readonly Scene _scene;

    public LevelOnScreen(JConfigTiledLevel level, int seed = 1, bool usesFade = false)
    {
        var request = Game.Current.Scenes.Load("m3_ecs");
        while (!request.IsDone)
            Game.Current.Step();
        Game.Current.Scenes.Current = _scene = request.Scene!;
        Controller = Game.Current.Scenes.Find<Match3Controller>()!;
        Controller.Init(Configuration.ViewPrefabs, Configuration.ViewHabits, new M3Level("test", level), new LevelRunParams { RandomSeed = seed, UseBoardFade = usesFade });
        UIBorder.Instance?.StartGameplay();
    }

    public Match3Controller Controller { get; }

    public Contexts Contexts => Contexts.sharedInstance;

    /// <summary>Steps until the board waits for a move.</summary>
    public void Rest()
    {
        for (int frames = 0; !Contexts.IsBoardCalmed() || Contexts.input.IsBlocked(); frames++)
        {
            if (frames > 5000)
                throw new InvalidOperationException("The board never comes to rest.");
            Game.Current.Step();
        }
    }

    /// <summary>Swaps two neighbours with the mouse.</summary>
    public void Drag(IntVector2 from, IntVector2 to)
    {
        Input.Press(BoardPlaces.ToScreen(from));
        Game.Current.Step();
        Input.Move(BoardPlaces.ToScreen(to));
        Game.Current.Step();
        Input.Release(BoardPlaces.ToScreen(to));
        Game.Current.Step();
    }

    public void Tap(IntVector2 cell)
    {
        Input.Press(BoardPlaces.ToScreen(cell));
        Input.Release(BoardPlaces.ToScreen(cell));
        Game.Current.Step();
    }

    public void Close()
    {
        Game.Current.Scenes.Unload(_scene);
        Game.Current.Step();
    }
}
