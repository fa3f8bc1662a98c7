using Match3.Hud;
using UI.Setup.Match3;

namespace Match3.Infrastructure;

/// <summary>What the game's interface knows of levels.</summary>
public sealed class LevelInterface : IMatch3Interface, ILevelState
{
    public bool IsLevelCurrent => ObjectScene.CurrentM3Level is not null && ObjectScene.IsInsideM3Level();

    public Action OpenLives { get; } = static () => InterfaceController.Instance.ShowWindow(Lives.Create(null));

    public string? Name => ObjectScene.CurrentM3Level?.Name;

    public void Open()
    {
        if (UIBorder.Instance is not { } border)
            return;
        bool isNew = !border.IsUIExist;
        InterfaceController.Instance.ShowWindow(Match3Game.Create());
        // It would lie over a window that was open before the level, which nobody could close then.
        if (InterfaceController.Instance.HasOpenWindows)
            HideMatch3();
        if (!isNew)
            return;
        if (MoveTeller.IsWanted || SysConsts.IsDebug)
            border.Owner.Add<LevelTitle>();
        if (MoveTeller.IsWanted)
            border.Owner.Add<MoveTeller>();
    }

    public void CloseInterface() => InterfaceController.Instance.CloseWindow<Match3Game>();

    public void HideMatch3() => SectionMatch3Game.Instance?.HideMatch3();

    public void ShowMatch3() => SectionMatch3Game.Instance?.ShowMatch3();

    public void AskName() => InterfaceController.Instance.ShowWindow(new Match3EnterName());

    public void OnBackButtonPressed() => SectionMatch3Game.Instance?.OnExitButtonClick();
}
