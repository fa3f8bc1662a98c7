using UI.Setup.Choice;

namespace Mirel.Story;

/// <summary>Something to be read or to be answered with yes or no. The player has to answer.</summary>
public sealed class AlertChoiceDialog : BaseAlert<CustomChoice>
{
    private const int MostAnswers = 2;

    [Authored] private Text _questionText;
    [Authored] private UIButtonHolder _singleAnswer;
    [Authored] private UIButtonHolder _firstAnswer;
    [Authored] private UIButtonHolder _secondAnswer;

    private readonly List<UIAbstractButton> _answerButtons = [];

    /// <summary>Null once whoever has asked knows the answer.</summary>
    private CustomChoice? _setup;
    private string? _answer;

    public override void InitWith(CustomChoice? setup)
    {
        base.InitWith(setup);
        if (setup is null)
            return;
        (_setup, _answer) = (setup, null);
        _questionText.Value = setup.QuestionText;
        SetHeaderText(setup.WindowTitle);
        TitleDecor.Alive()?.Owner.Active = setup.WindowTitle.Length > 0;
        if (setup.Answers.Count is 0 or > MostAnswers)
            Log.Error("Dialog instruction error! Unexpected count of answers:", setup.Answers.Count);
        var answers = setup.Answers.Take(MostAnswers).ToArray();
        _singleAnswer.SetActive(answers.Length == 1);
        _firstAnswer.SetActive(answers.Length == 2);
        _secondAnswer.SetActive(answers.Length == 2);
        UIButtonHolder[] holders = answers.Length == 1 ? [_singleAnswer] : [_firstAnswer, _secondAnswer];
        foreach (var (answer, holder) in answers.Zip(holders))
        {
            if (holder.GetOrInstantiate() is not { } button)
                continue;
            button.InitWith(() => OnAnswerSelected(answer.Key), Localization.String(answer.Text));
            _answerButtons.Add(button);
        }
    }

    /// <summary>
    /// The answer may lead to the next question, so it is told when this window is gone. Closed from outside it takes the one
    /// that agrees to the least: the last.
    /// </summary>
    public override void Close()
    {
        base.Close();
        var setup = _setup;
        _setup = null;
        if (setup is { Answers: [.., var last] })
            setup.OnChoice?.Invoke(_answer ?? last.Key);
    }

    public override void OnBackButtonPressed()
    {
        if (_answerButtons.Count == 0)
            base.OnBackButtonPressed();
    }

    protected override void CleanUpListeners()
    {
        _answerButtons.ForEach(static button => button.ClearListeners());
        _answerButtons.Clear();
    }

    private void OnAnswerSelected(string answerKey)
    {
        _answer ??= answerKey;
        CloseWindowAnimated();
    }
}
