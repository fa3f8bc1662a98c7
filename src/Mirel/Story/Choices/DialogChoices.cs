namespace Mirel.Story;

/// <summary>The answers below a question. They rise from under the screen and lift the question.</summary>
public sealed class DialogChoices : Component
{
    private const float LiftTime = 0.2f;

    [Authored] private Area _variantsBlock;
    [Authored] private Area _questionBlock;

    /// <summary>The picture that the question is about.</summary>
    [Authored] private Area _topicBlock;

    /// <summary>Copies of the first one are made as needed.</summary>
    [Authored] private List<ChoiceVariantItem> _choiceVariants = [];

    private double _shownSince;

    public void Prepare(IReadOnlyList<AnswerData> answers, Action<string> onChoice)
    {
        Hide();
        foreach (var item in _choiceVariants)
            item.Hide();
        for (int i = 0; i < answers.Count; i++)
        {
            if (i == _choiceVariants.Count)
                _choiceVariants.Add(_choiceVariants[0].Copy(_choiceVariants[0].Owner.Parent));
            _choiceVariants[i].Show(answers[i], Choose);
        }

        // Nobody answers by a tap that was to hurry the question.
        void Choose(string answer)
        {
            if (!Game.Current.Touches.AreOlderThan(_shownSince))
                onChoice(answer);
        }
    }

    public void ShowAnimated()
    {
        _variantsBlock.Owner.Active = true;
        _shownSince = Time.RealNow;
        Lift(_variantsBlock.Size.Y, null);
    }

    /// <param name="onHidden">Not called when something else is asked for meanwhile.</param>
    public void HideAnimated(Action? onHidden) => Lift(0, onHidden);

    /// <summary>Nothing of them is left, at once.</summary>
    public void Hide()
    {
        foreach (var block in (ReadOnlySpan<Area>)[_variantsBlock, _questionBlock, _topicBlock])
        {
            Tween.Cancel(block.Owner);
            block.AnchoredPosition = block.AnchoredPosition with { Y = 0 };
        }
        _variantsBlock.Owner.Active = false;
    }

    private void Lift(float height, Action? onComplete)
    {
        foreach (var block in (ReadOnlySpan<Area>)[_variantsBlock, _questionBlock, _topicBlock])
        {
            Tween.Cancel(block.Owner);
            var tween = Tween.Move(block, block.AnchoredPosition with { Y = height }, LiftTime).Ease(Ease.InOutQuad).InRealTime();
            if (block == _variantsBlock && onComplete is not null)
                tween.Then(onComplete);
        }
    }
}
