using Mirel.Location.Drawables;
using UI.Setup.Quests;

namespace Mirel.Story;

/// <summary>Shows talks: one line after the other without closing in between. All keep the background of the first.</summary>
public sealed class CutsceneAnimatedDialogWindow : TalkingWindow<CutsceneDialog>, ITalkWindow, IUIInstructionPresenter
{
    public override void InitWith(CutsceneDialog? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        ShowBackground(setup.DialogData?.Background ?? setup.EffectData?.Background);
        Prepare((AbstractUIInstructionData?)setup.DialogData ?? setup.EffectData, setup.OnComplete, setup.OnSkip);
    }

    public override void OnShow()
    {
        DrawableOutlineController.LockBlink(this);
        base.OnShow();
    }

    public override void Close()
    {
        DrawableOutlineController.UnlockBlink(this);
        base.Close();
    }

    public override void OnBackButtonPressed() => Dialog.UserActionHandler(null);

    public bool CanShowUIInstruction(AbstractUIInstructionData instructionData) => instructionData is CutsceneDialogData or CutsceneDialogEffectData;

    public void ShowUIInstruction(AbstractUIInstructionData instructionData, Action<string?, IUIInstructionPresenter?> onChoice, Action onSkip)
    {
        Prepare(instructionData, onChoice, onSkip);
        Dialog.ShowCutScene();
    }

    public void CloseUIInstruction(Action onClosed) => Dialog.Close(onClosed);

    private void Prepare(AbstractUIInstructionData? data, Action<string?, IUIInstructionPresenter?> onComplete, Action? onSkip)
    {
        if (data is CutsceneDialogData line)
            Dialog.Setup(line, Localization.String(line.MessageKey), Complete, onSkip);
        else if (data is CutsceneDialogEffectData effect)
            Dialog.Setup(effect, Complete);

        // Closed from outside it can't show what follows.
        void Complete(string? answerKey) => onComplete(answerKey, Owner.Active ? this : null);
    }
}
