using UI.Setup;

namespace UI;

/// <summary>Asks something that only its button answers with yes; whatever else closes it means no.</summary>
public abstract class QuestionSection<TSetup> : WindowSection<TSetup> where TSetup : AbstractWindow
{
    private readonly OneAnswer _answer = new();

    public override void Close()
    {
        base.Close();
        _answer.Give(isYes: false);
    }

    public override void Destroy()
    {
        base.Destroy();
        _answer.Give(isYes: false);
    }

    protected void ExpectAnswer(Action<bool>? callback) => _answer.Expect(callback);

    protected void SayYes()
    {
        if (IsAnimating || IsClosing)
            return;
        _answer.Give(isYes: true);
        CloseWindowAnimated();
    }
}
