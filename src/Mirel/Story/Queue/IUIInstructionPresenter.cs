namespace Mirel.Story;

/// <summary>A window that can show one item of the story after the other, without closing in between.</summary>
public interface IUIInstructionPresenter
{
    bool CanShowUIInstruction(AbstractUIInstructionData instructionData);

    /// <param name="onChoice">The item has been seen; with the answer, if the player gave one.</param>
    /// <param name="onSkip">The player wants to see nothing of the rest.</param>
    void ShowUIInstruction(AbstractUIInstructionData instructionData, Action<string?, IUIInstructionPresenter?> onChoice, Action onSkip);

    void CloseUIInstruction(Action onClosed);
}
