using NewUISystem.Items;
using UI;

namespace minievents;

/// <summary>
/// A tree that grows with each step. Where a gift hangs, it holds its breath until the player taps; then the gift flies to the
/// middle, opens, and waits for another tap. Nothing here decides anything: a tree that is taken away in between begins again
/// with the growth before the gift.
/// </summary>
public sealed class BeanTreeProgressView : AbstractProgressView
{
    private const string OPEN = "open";
    private const string PAUSE = "pause";
    private const string GROW = "grow_";
    private const string IDLE = "idle_";

    private const float FlightTime = 0.7f;
    private const float BoxLeaveTime = 0.3f;
    private const int BurstParticles = 60;
    private const float SkippedSpeed = 10;

    [Authored] private Skeleton _tree;

    /// <summary>One for each gift; the pinata is one of them.</summary>
    [Authored] private List<Skeleton> _boxesList = [];

    [Authored] private List<BeanTreeBoxInfo> _boxInfo = [];
    [Authored] private Pinata _pinataBox;

    /// <summary>Cheers around the pinata.</summary>
    [Authored] private UITextParticles _textParticles;

    /// <summary>Where gifts open. It stands in the middle of the screen, wherever the tree does.</summary>
    [Authored] private SceneObject _middle;

    /// <summary>A gift takes place and size from where it flies to.</summary>
    [Authored] private SceneObject _placeForBoxToOpen;

    [Authored] private SceneObject _placeForPinataToOpen;
    [Authored] private CreatorWithCenteredUIItemsList _rewardItemsCreator;
    [Authored] private FlyFromPointAndAppearAnimator _rewardItemsAnimator;
    [Authored] private CustomCurveAnimationSettings _rewardsFromBoxSettings;
    [Authored] private CustomCurveAnimationSettings _rewardsFromPinataSettings;
    [Authored] private Particles _sparks;

    private readonly List<(SceneObject Place, Vector3 Scale)> _boxPlaces = [];
    private List<RewardImageItem> _rewardList = [];
    private AnimationState _currentState;
    private int _currentAnimationIndex;
    private TokenMiniEventGift? _launched;
    private Skeleton? _openBox;

    /// <summary>The gift may fly as soon as the player has tapped.</summary>
    private bool _isLaunchDue;

    /// <summary>What was planned before belongs to another window.</summary>
    private int _attachment;

    private enum AnimationState
    {
        Ready = 0,
        WaitUserInputToAnimatePrize = 1,

        /// <summary>The player has tapped ahead.</summary>
        ReadyToAnimatePrize = 2,
        AnimatingPrize = 3,
        Pinata = 4,
        GivingRewards = 5,
    }

    public override string InputHint => _currentState == AnimationState.Pinata ? "minievents.tap.hit" : base.InputHint;

    private static UIBeanTreeController Controller => UIBeanTreeController.Instance;

    private static float AnimationSpeed => InterfaceNeighbours.Debug.AreAnimationsSkipped ? SkippedSpeed : 1;

    public override void ProcessAttachment()
    {
        if (_boxPlaces.Count == 0)
            Prepare();
        _currentState = AnimationState.Ready;
        HangBoxes();
        _boxInfo.ForEach(static info => info.Reset());
    }

    public override void AnimateIdle(int progress)
    {
        _currentAnimationIndex = progress;
        _tree.TimeScale = 1;
        _tree.Play(IDLE + progress, loop: true);
        _tree.Update(0);
    }

    public override void ProcessUserInput()
    {
        switch (_currentState)
        {
            case AnimationState.Ready:
                _currentState = AnimationState.ReadyToAnimatePrize;
                break;
            case AnimationState.WaitUserInputToAnimatePrize:
                _currentState = AnimationState.AnimatingPrize;
                _tree.TimeScale = AnimationSpeed;
                if (_isLaunchDue)
                    LaunchBox();
                break;
            case AnimationState.Pinata:
                _pinataBox.ProcessClick();
                OnReadyForUserInput(true);
                break;
            case AnimationState.GivingRewards:
                TakeRewards();
                break;
        }
    }

    public override void Clear()
    {
        base.Clear();
        _attachment++;
        (_launched, _openBox, _isLaunchDue) = (null, null, false);
        _rewardItemsCreator.Clear();
        _rewardItemsAnimator.Clear();
        _rewardList = [];
        _textParticles.Owner.Active = false;
        _pinataBox.Rest();
        foreach (var box in _boxesList)
        {
            Tween.Cancel(box.Owner);
            box.Owner.Active = false;
        }
    }

    /// <summary>Grows from the ground.</summary>
    public override void SetDebugProgress()
    {
        base.Clear();
        AnimateIdle(0);
        Grow();

        void Grow()
        {
            if (_currentAnimationIndex < DebugProgress)
                AnimateProgress(_currentAnimationIndex + 1, Grow);
        }
    }

    protected override void AnimateProgressStep(int newProgress)
    {
        if (_currentAnimationIndex >= newProgress || _tree.Play(GROW + newProgress, loop: false) is null)
        {
            OnProgressStepAnimated();
            return;
        }
        _tree.TimeScale = AnimationSpeed;
        AudioManager.PlaySound(SoundEnum.BeantreeLevelUp);
    }

    /// <summary>At a height where the growth itself has not launched the gift.</summary>
    protected override void TryGiveNextPrize()
    {
        if (_launched is not null)
            return;
        if (_currentState == AnimationState.Ready)
            (_currentState, _isLaunchDue) = (AnimationState.WaitUserInputToAnimatePrize, true);
        else if (_currentState == AnimationState.ReadyToAnimatePrize)
            LaunchBox();
    }

    private void Prepare()
    {
        _tree.Completed += OnTreeCompleted;
        _tree.MomentPassed += OnTreeMoment;
        _pinataBox.Opened += OnPinataOpened;
        for (int i = 0; i < _boxesList.Count; i++)
        {
            _boxPlaces.Add((_boxesList[i].Owner.Parent!, _boxesList[i].Owner.LocalScale));
            _boxesList[i].MomentPassed += OnBoxMoment;
            _boxInfo[i].Init(i);
        }
    }

    /// <summary>Back to where they hang, but for those that the player has.</summary>
    private void HangBoxes()
    {
        var gifts = Controller.Gifts;
        for (int i = 0; i < _boxesList.Count; i++)
        {
            var (box, (place, scale)) = (_boxesList[i], _boxPlaces[i]);
            box.Owner.SetParent(place);
            (box.Owner.LocalPosition, box.Owner.LocalScale, box.Owner.LocalAngle) = (Vector3.Zero, scale, 0);
            box.Owner.Active = i < gifts.Count && !Controller.IsTaken(gifts[i]);
            box.Play("idle", loop: true);
        }
    }

    private void OnTreeCompleted(Skeleton tree, Playback playback)
    {
        if (!playback.Clip.Name.StartsWith(GROW, StringComparison.Ordinal))
            return;
        _currentAnimationIndex++;
        _tree.Play(IDLE + _currentAnimationIndex, loop: true);
        OnProgressStepAnimated();
    }

    private void OnTreeMoment(Skeleton tree, ClipMoment moment)
    {
        // After a lost level it grows again past gifts that the player has already.
        if (IsOver || Controller.NextMileStone != _currentAnimationIndex + 1)
            return;
        if (moment.Name != PAUSE)
        {
            // Both moments can pass in one long frame.
            if (_currentState == AnimationState.WaitUserInputToAnimatePrize)
                _isLaunchDue = true;
            else
                LaunchBox();
        }
        else if (_currentState == AnimationState.Ready)
        {
            _currentState = AnimationState.WaitUserInputToAnimatePrize;
            _tree.TimeScale = 0;
        }
    }

    private void LaunchBox()
    {
        _isLaunchDue = false;
        _launched = Controller.NextGift;
        _currentState = AnimationState.AnimatingPrize;
        _boxInfo.ForEach(static info => info.Hide());
        int index = _launched is null ? -1 : Controller.Gifts.IndexOf(_launched);
        if (_launched is null || index >= _boxesList.Count || Controller.GetRewards(_launched).Count == 0)
        {
            AwaitTaking();
            return;
        }
        _middle.Position = _middle.Position with { X = InterfaceController.Instance.InterfaceCamera!.Owner.Position.X };
        var box = _boxesList[index];
        bool isPinata = box == _pinataBox.Body;
        box.Owner.SetParent(isPinata ? _placeForPinataToOpen : _placeForBoxToOpen, keepWorld: true);
        if (isPinata)
            _pinataBox.SetOff();
        float time = FlightTime / AnimationSpeed;
        int attachment = _attachment;
        Tween.Scale(box.Owner, 1, time).Ease(Ease.InOutQuad).InRealTime();
        Tween.Move(box.Owner, Vector2.Zero, time).Ease(Ease.InOutBack).InRealTime().Then(() =>
        {
            if (attachment == _attachment)
                Open(box, isPinata);
        });
        AudioManager.PlaySound(SoundEnum.BeantreeReward);
    }

    private void Open(Skeleton box, bool isPinata)
    {
        box.TimeScale = AnimationSpeed;
        if (!isPinata)
        {
            box.Play(OPEN, loop: false);
            return;
        }
        _currentState = AnimationState.Pinata;
        _textParticles.Owner.Active = true;
        _pinataBox.Activate();
        OnReadyForUserInput(true);
    }

    private void OnPinataOpened()
    {
        _currentState = AnimationState.AnimatingPrize;
        _textParticles.Owner.Active = false;
        OnReadyForUserInput(false);
    }

    /// <summary>What is inside comes out.</summary>
    private void OnBoxMoment(Skeleton box, ClipMoment moment)
    {
        if (moment.Name != OPEN || _launched is null)
            return;
        bool isPinata = box == _pinataBox.Body;
        if (isPinata)
            _pinataBox.EmitConfetti();
        _sparks.Emit(BurstParticles);
        _rewardList = _rewardItemsCreator.Create(Controller.GetRewards(_launched));
        _rewardItemsAnimator.Init(_rewardList);
        _rewardItemsAnimator.SetFlySettings((isPinata ? _rewardsFromPinataSettings : _rewardsFromBoxSettings).Data);
        _openBox = box;
        int attachment = _attachment;
        _rewardItemsAnimator.Animate(() =>
        {
            if (attachment == _attachment)
                AwaitTaking();
        });
    }

    private void AwaitTaking()
    {
        _currentState = AnimationState.GivingRewards;
        OnReadyForUserInput(true);
    }

    /// <summary>The gift is the player's before anything flies.</summary>
    private void TakeRewards()
    {
        _currentState = AnimationState.ReadyToAnimatePrize;
        var (gift, rewards) = (_launched, _rewardList);
        (_launched, _rewardList) = (null, []);
        _rewardItemsCreator.Release();
        if (_openBox.Alive() is { } box)
            Tween.Scale(box.Owner, 0, BoxLeaveTime).Ease(Ease.InBack).InRealTime();
        OnReadyForUserInput(false);
        OnPrizeAnimationComplete(gift?.MileStone ?? 0);
        foreach (var icon in rewards)
            icon.CollectAnimated(null, 0);
    }
}
