using UI.Setup;

namespace UI;

/// <summary>Asks something that only its button answers with yes; whatever else closes it means no.</summary>
public abstract class QuestionSection<TSetup> : WindowSection<TSetup> where TSetup : AbstractWindow
{
    private Action<bool>? _onAnswer;

    public override void Close()
    {
        base.Close();
        Once.Tell(ref _onAnswer, false);
    }

    public override void Destroy()
    {
        base.Destroy();
        Once.Tell(ref _onAnswer, false);
    }

    /// <summary>Somebody who still waits has been refused.</summary>
    protected void ExpectAnswer(Action<bool>? onAnswer)
    {
        Once.Tell(ref _onAnswer, false);
        _onAnswer = onAnswer;
    }

    protected void SayYes()
    {
        if (IsAnimating || IsClosing)
            return;
        Once.Tell(ref _onAnswer, true);
        CloseWindowAnimated();
    }
}
