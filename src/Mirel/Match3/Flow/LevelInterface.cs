using Kernova.UI;
using Match3.ECS.Extensions;
using Mirel.App;
using UI.Setup.Match3;

namespace Match3.Infrastructure;

/// <summary>What the game's interface knows of levels. The window's title tells how the level stands until there is a display beside the board.</summary>
public sealed class LevelInterface : IMatch3Interface, ILevelState
{
    public bool IsLevelCurrent => ObjectScene.CurrentM3Level is not null && ObjectScene.IsInsideM3Level();

    public Action OpenLives { get; } = static () => InterfaceController.Instance.ShowWindow(Lives.Create(null));

    public string? Name => ObjectScene.CurrentM3Level?.Name;

    public void Open()
    {
        if (UIBorder.Instance is not { IsUIExist: false } border)
            return;
        border.OnUICreated();
        border.Owner.Add<LevelTitle>();
        if (Environment.GetCommandLineArgs().Contains("--tell-moves"))
            border.Owner.Add<MoveTeller>();
    }

    /// <summary>Leaves the level. After the first move that costs a life, so the player is asked.</summary>
    public void OnBackButtonPressed()
    {
        if (ObjectScene.IsSceneLoading || UIBorder.IsGameComplete || Contexts.sharedInstance.state.isTargetsReached || ObjectScene.CurrentM3Level is not { } level)
            return;
        if (!level.IsFirstMoveMade)
            level.Terminate();
        else
            InterfaceController.Instance.ShowWindow(Match3Pause.Create());
    }
}
