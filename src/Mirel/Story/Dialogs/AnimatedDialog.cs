namespace Mirel.Story;

/// <summary>
/// Two persons, a panel with what one of them says, and answers below it. The animator leads: its clips tell when the panel
/// can take a text and when it has gone. Whatever the player taps and whoever closes it, each item ends once.
/// </summary>
public sealed class AnimatedDialog : Component
{
    private const string RemoveMask = "remove_mask";

    [Authored] private Button _buttonSkip;
    [Authored] private Button _buttonWholeScreen;
    [Authored] private DialogCharacter _leftCharacter;
    [Authored] private DialogCharacter _rightCharacter;
    [Authored] private SceneObject _noteLeft;
    [Authored] private SceneObject _noteRight;
    [Authored] private UIDynamicText _textMessage;
    [Authored] private Area _personNameField;
    [Authored] private Text _userNameText;
    [Authored] private Text _personName;
    [Authored] private SceneObject _talkEndMark;
    [Authored] private StateAnimator _dialogAnimator;
    [Authored] private DialogSlide _slide;
    [Authored] private DialogRemoveMaskEffect _removeMaskEffect;
    [Authored] private DialogChoices _choices;
    [Authored] private Vector2 _nameFieldOffset;

    private Item? _item;
    private DialogState _state;
    private bool _isClosing;
    private Action? _onHide;

    /// <summary>The panel has gone by itself.</summary>
    public event Action? HideAnimationComplete;

    /// <summary>Named like the triggers of the animator.</summary>
    public enum DialogState
    {
        Ready = 0,
        Show = 1,
        TalkLeft = 2,
        TalkRight = 3,
        WaitUserAction = 4,
        Hide = 5,
        HideText = 6,
        HideAnimatedIlvie = 7,
        ShowAnimatedIlvie = 8,
    }

    /// <summary>Something shows that has not ended yet.</summary>
    public bool HasData => _item is not null;

    private DialogCharacter Speaker => _item?.Line is { ActivePersonId: 0 } ? _leftCharacter : _rightCharacter;

    /// <param name="text">What is said, in the player's language.</param>
    /// <param name="onSkip">Null where there is nothing to skip.</param>
    public void Setup(CutsceneDialogData line, string text, Action<string?> onUserAction, Action? onSkip) =>
        Take(new Item(line, text, null, onUserAction, onSkip));

    public void Setup(CutsceneDialogEffectData effect, Action<string?> onUserAction) =>
        Take(new Item(null, "", effect, onUserAction, null));

    /// <summary>Shows the item from its beginning.</summary>
    public void ShowCutScene()
    {
        if (_item is not { } item)
            return;
        // Another window has cut it off: the question is asked again.
        item.Answer = null;
        StopTalking();
        ToggleAnswersSection(false);
        ResetTriggers();
        SetDialogState(DialogState.Show);
        if (item.Effect is { } effect)
        {
            PlayEffect(item, effect);
            return;
        }
        AnimateDialogState(DialogState.Show);
        var line = item.Line!;
        bool isLeft = line.ActivePersonId == 0;
        PlaceNameField(isLeft);
        _leftCharacter.SetAnimated(line.Persons[0]?.NameKey ?? "", isLeft);
        _rightCharacter.SetAnimated(line.Persons[1]?.NameKey ?? "", !isLeft);
        _personName.Value = PersonFigure.GetName((isLeft ? _leftCharacter : _rightCharacter).PersonName);
        _choices.Prepare(line.Answers, UserActionHandler);
        AnimateDialogState(isLeft ? DialogState.TalkLeft : DialogState.TalkRight);
    }

    /// <summary>The player goes on, with an answer or without. Effects don't wait for anybody.</summary>
    public void UserActionHandler(string? answerKey)
    {
        if (_item is not { Line: not null, Answer: null } item)
            return;
        item.Answer = answerKey;
        _choices.HideAnimated(() => OnComplete(item, answerKey));
    }

    /// <summary>Takes the panel away.</summary>
    public void Close(Action? onHidden)
    {
        _isClosing = true;
        SetDialogState(DialogState.Hide);
        StopTalking();
        _slide.Hide();
        _leftCharacter.HideAnimated();
        _rightCharacter.HideAnimated();
        _onHide += onHidden;
        ResetTriggers();
        AnimateDialogState(DialogState.Hide);
    }

    /// <summary>Nothing is left of it, at once. Whoever waits for its end is told.</summary>
    public void ForceHide()
    {
        _isClosing = false;
        StopTalking();
        _choices.Hide();
        _slide.Clear();
        _removeMaskEffect.Clear();
        _leftCharacter.ClearCharacterSprite();
        _rightCharacter.ClearCharacterSprite();
        _dialogAnimator.Reset();
        SetDialogState(DialogState.Ready);
        var item = _item;
        _item = null;
        Once.Tell(ref _onHide);
        item?.OnUserAction(item.Answer);
    }

    /// <summary>Called by the animator: the panel can take a text.</summary>
    public void AnimationTalkComplete()
    {
        if (_item is not { Line: { } line } item)
            return;
        bool isLeft = line.ActivePersonId == 0;
        SetDialogState(isLeft ? DialogState.TalkLeft : DialogState.TalkRight);
        Speaker.SetTalking(true);
        _textMessage.SetDynamic(item.Text, TextFillComplete);
        _slide.ProcessMessage(line.Slide, line.Icon, isLeft);
    }

    /// <summary>Called by the animator: the panel has gone.</summary>
    public void AnimationHideComplete()
    {
        if (!_isClosing)
            return;
        _isClosing = false;
        Once.Tell(ref _onHide);
        // Whoever was told may have given it something new to show.
        if (_item is null)
            HideAnimationComplete?.Invoke();
    }

    protected override void OnCreated()
    {
        _buttonSkip.Click.Add(Skip);
        _buttonWholeScreen.Click.Add(OnClick);
    }

    private void Take(Item item)
    {
        if (_isClosing)
            ForceHide();
        _item = item;
        _buttonSkip.Owner.Active = item.OnSkip is not null;
    }

    private void PlayEffect(Item item, CutsceneDialogEffectData effect)
    {
        if (effect.EffectName.StartsWith(RemoveMask, StringComparison.Ordinal))
        {
            _leftCharacter.HideAnimated();
            _removeMaskEffect.Play(effect, _rightCharacter, AnimateDialogState, () => OnComplete(item, null));
            return;
        }
        BugTrack.NotifyError(BugData.Get(this).Add("Unknown dialog effect: " + effect.EffectName));
        OnComplete(item, null);
    }

    private void TextFillComplete()
    {
        if (_item?.Line is not { } line)
            return;
        Speaker.SetTalking(false);
        SetDialogState(DialogState.WaitUserAction);
        if (line.Answers.Count > 0)
            ToggleAnswersSection(true);
    }

    private void OnClick()
    {
        if (_state == DialogState.WaitUserAction && _item is { } item)
            OnComplete(item, null);
        else
            _textMessage.CompleteImmediate();
    }

    /// <summary>What still comes of an item that has ended already is too late.</summary>
    private void OnComplete(Item item, string? answerKey)
    {
        if (_item != item)
            return;
        ToggleAnswersSection(false);
        SetDialogState(DialogState.Hide);
        _item = null;
        item.OnUserAction(answerKey);
    }

    private void Skip()
    {
        if (_item is { Answer: { } answer } answered)
            OnComplete(answered, answer);
        if (_item is not { OnSkip: { } skip })
            return;
        _item = null;
        ToggleAnswersSection(false);
        Close(null);
        skip();
    }

    private void ToggleAnswersSection(bool isOpen)
    {
        _buttonWholeScreen.Interactable = !isOpen;
        // Marks that point down at the answers are the player's.
        var direction = new Vector3(1, isOpen ? -1 : 1, 1);
        (_noteLeft.LocalScale, _noteRight.LocalScale) = (direction, direction);
        if (!isOpen)
        {
            _choices.Hide();
            return;
        }
        (_noteLeft.Active, _noteRight.Active) = (true, false);
        _userNameText.Value = SaveFacade.UserInfo.UserName is { Length: > 0 } name ? name : PersonFigure.GetName(TokenCutsceneIcon.AVATAR);
        _choices.ShowAnimated();
    }

    private void PlaceNameField(bool isLeft)
    {
        _personNameField.Pivot = new(isLeft ? 0 : 1, 0.5f);
        _personNameField.Anchors = Anchors.At(isLeft ? 0 : 1, 1);
        _personNameField.AnchoredPosition = isLeft ? _nameFieldOffset : _nameFieldOffset with { X = -_nameFieldOffset.X };
        (_noteLeft.Active, _noteRight.Active) = (isLeft, !isLeft);
    }

    private void StopTalking()
    {
        _textMessage.SetText("");
        _personName.Value = "";
        _leftCharacter.SetTalking(false);
        _rightCharacter.SetTalking(false);
    }

    private void SetDialogState(DialogState state)
    {
        _state = state;
        _talkEndMark.Active = state == DialogState.WaitUserAction && _item?.Line is { Answers.Count: 0 };
    }

    private void AnimateDialogState(DialogState state) => _dialogAnimator.SetTrigger(state.ToString());

    /// <summary>Triggers stay set until they are used: one of an earlier item must not open the panel again.</summary>
    private void ResetTriggers()
    {
        foreach (string trigger in Enum.GetNames<DialogState>())
            _dialogAnimator.ResetTrigger(trigger);
    }

    /// <summary>A line or an effect, and who waits for its end.</summary>
    private sealed class Item(CutsceneDialogData? line, string text, CutsceneDialogEffectData? effect, Action<string?> onUserAction, Action? onSkip)
    {
        public CutsceneDialogData? Line { get; } = line;

        public string Text { get; } = text;

        public CutsceneDialogEffectData? Effect { get; } = effect;

        public Action<string?> OnUserAction { get; } = onUserAction;

        public Action? OnSkip { get; } = onSkip;

        /// <summary>The player has given it, and the answers still sink. Nothing that comes meanwhile takes it back.</summary>
        public string? Answer { get; set; }
    }
}
