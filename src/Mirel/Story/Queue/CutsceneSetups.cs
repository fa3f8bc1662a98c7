using Kernova.UI.Setup;

namespace UI.Setup.Quests;

/// <summary>What the <see cref="UIQueue"/> shows next.</summary>
public abstract class Cutscene(Action<string?, IUIInstructionPresenter?> onComplete, Action? onSkip) : AbstractWindow, ISkippable
{
    public Action<string?, IUIInstructionPresenter?> OnComplete { get; } = onComplete;

    /// <summary>Skips all that the story still has to tell now.</summary>
    public Action? OnSkip { get; } = onSkip;

    public virtual void Skip() => OnSkip?.Invoke();
}

public sealed class CutsceneBubble(CutsceneBubbleData data, Action<string?, IUIInstructionPresenter?> onComplete, Action? onSkip)
    : Cutscene(onComplete, onSkip)
{
    public CutsceneBubbleData BubbleData { get; } = data;

    public static CutsceneBubble Create(CutsceneBubbleData data, Action<string?, IUIInstructionPresenter?> onComplete, Action? onSkip) =>
        new(data, onComplete, onSkip);
}

/// <summary>A line or an effect.</summary>
public sealed class CutsceneDialog(AbstractUIInstructionData data, Action<string?, IUIInstructionPresenter?> onComplete, Action? onSkip)
    : Cutscene(onComplete, onSkip)
{
    public CutsceneDialogData? DialogData { get; } = data as CutsceneDialogData;

    public CutsceneDialogEffectData? EffectData { get; } = data as CutsceneDialogEffectData;

    public static CutsceneDialog Create(CutsceneDialogData data, Action<string?, IUIInstructionPresenter?> onComplete, Action? onSkip) =>
        new(data, onComplete, onSkip);

    public static CutsceneDialog Create(CutsceneDialogEffectData data, Action<string?, IUIInstructionPresenter?> onComplete, Action? onSkip) =>
        new(data, onComplete, onSkip);
}
