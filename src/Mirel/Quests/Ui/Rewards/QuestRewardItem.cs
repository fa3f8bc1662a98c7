using NewUISystem.Items;
using UI.Drop;

namespace Mirel.Quests.Ui;

/// <summary>
/// A card that opens and lets its rewards fly to the middle of the screen, where they line up. They can come by way of a gift box.
/// Whoever asked gets the views.
/// </summary>
public sealed class QuestRewardItem : ListCell
{
    /// <summary>Between the middles of two rewards that have arrived.</summary>
    private const float RewardDistance = 212;

    private const float RewardSize = 200;

    /// <summary>Above the middle of the screen, so that the card shows below them.</summary>
    private const float RewardHeight = 60;

    private const float SkippedSpeed = 10;

    /// <summary>In seconds.</summary>
    private const float BeforeOpening = 0.8f, BoxComesOut = 0.4f, BoxGrows = 0.3f, BoxFlies = 0.8f, RewardsComeOut = 0.4f, CardIsOpen = 0.3f, RewardsFly = 1.3f;

    private const float BoxSize = 0.6f;

    /// <summary>Parent of what comes out, as long as it stays with the card.</summary>
    [Authored] private SceneObject _questReward;

    [Authored] private bool _useGiftBox;

    /// <summary>From the start, every flight bends by way of this.</summary>
    [Authored] private Vector2 _flyingDirection;

    [Authored] private SceneObject _rewardPrefab;
    [Authored] private QuestLineGiftBoxItem? _giftBoxPrefab;
    [Authored] private string _closedAnimationState = "closed_idle";
    [Authored] private string _openAnimationState = "open";
    [Authored] private Skeleton _winCardAnimator;

    private QuestLineGiftBoxItem? _giftBox;
    private bool _isAnimationInProgress;
    private Action<Vector2, SceneObject, TokenReward>? _onRewardArrived;
    private Action? _onRewardsShown;
    private SceneObject? _parentTransform;

    public bool IsReady => Owner.ActiveInTree;

    private static float AnimationSpeed => InterfaceNeighbours.Debug.AreAnimationsSkipped ? SkippedSpeed : 1;

    public void Init()
    {
        Owner.Active = true;
        _winCardAnimator.Play(_closedAnimationState, loop: true);
    }

    /// <param name="onRewardArrived">Gets the middle of the screen, the view that has arrived, and what it shows. The view is the caller's from then on.</param>
    /// <param name="parent">Of what flies.</param>
    public void ShowReward(List<TokenReward> rewards, Action<Vector2, SceneObject, TokenReward> onRewardArrived, Action onRewardsShown, SceneObject parent)
    {
        if (_isAnimationInProgress)
        {
            Log.Error(this, "Call animation of reward, while it's already in animation!");
            return;
        }
        (_isAnimationInProgress, _onRewardArrived, _onRewardsShown, _parentTransform) = (true, onRewardArrived, onRewardsShown, parent);
        StartRoutine(_useGiftBox && _giftBoxPrefab.IsAlive() ? ShowByGiftBox(rewards) : ShowPlainly(rewards));
    }

    /// <summary>At once. What flies already arrives, and is gone then: nobody is told.</summary>
    public void BreakAnimation()
    {
        _isAnimationInProgress = false;
        StopRoutines();
        _giftBox.Alive()?.Owner.Destroy();
        (_giftBox, _onRewardArrived, _onRewardsShown, _parentTransform) = (null, null, null, null);
    }

    public void ResetAnimation() => _winCardAnimator.Clear(0);

    private static Wait Pause(float seconds) => Wait.RealSeconds(seconds / AnimationSpeed);

    private IEnumerator<Wait> ShowByGiftBox(List<TokenReward> rewards)
    {
        var box = _giftBox = _giftBoxPrefab!.Copy(_questReward);
        box.Owner.Position = Owner.Position;
        box.Owner.LocalScale = Vector3.Zero;
        yield return Pause(BeforeOpening);
        _winCardAnimator.Play(_openAnimationState, loop: false);
        yield return Pause(BoxComesOut);
        Tween.Scale(box.Owner, BoxSize, BoxGrows / AnimationSpeed).InRealTime();
        yield return Pause(BoxGrows);
        box.Owner.SetParent(_parentTransform, keepWorld: true);
        yield return new WaitForFlyingItemArrive(new FlyingItemConfig
        {
            FlyingObject = box.Owner,
            FlyTimeSeconds = BoxFlies / AnimationSpeed,
            StartImageSize = box.Owner.Area!.Size,
            EndImageSize = box.Owner.Area!.Size,
            ScaleAnimationUsed = true,
            ScaleCurve = Rise(box.Owner.LocalScale.X, until: 1),
            MovingSpeedCurve = Curve.EaseInOut,
            WayPoints = GetPath(Vector2.Zero),
            KeepAlive = true,
        });
        box.OnAnimationEnded += box.Owner.Destroy;
        box.AnimateOpening();
        yield return Pause(RewardsComeOut);
        FlyToCentre(rewards, CreateRewards(rewards, box.Owner.Position, _parentTransform));
    }

    private IEnumerator<Wait> ShowPlainly(List<TokenReward> rewards)
    {
        yield return Pause(BeforeOpening);
        var views = CreateRewards(rewards, Owner.Position, _questReward);
        _winCardAnimator.Play(_openAnimationState, loop: false);
        yield return Pause(CardIsOpen);
        FlyToCentre(rewards, views);
    }

    private static Curve Rise(float from, float until) => new(new(0, from), new(until, 1));

    private Vector2[] GetPath(Vector2 end, Vector2? start = null)
    {
        var begin = start ?? Owner.Position.AsVector2();
        return [begin, begin + _flyingDirection, end];
    }

    private List<SceneObject> CreateRewards(List<TokenReward> rewards, Vector3 position, SceneObject? parent)
    {
        var views = new List<SceneObject>();
        // The first one lies on top.
        foreach (var reward in Enumerable.Reverse(rewards))
        {
            var view = _rewardPrefab.Copy(parent);
            view.Position = position;
            view.LocalScale = Vector3.Zero;
            view.Get<RewardImageItem>()!.SetImageAndCount(reward, isNeedShowCount: true);
            views.Insert(0, view);
        }
        return views;
    }

    private void FlyToCentre(List<TokenReward> rewards, List<SceneObject> views)
    {
        if (views.Count == 0)
            End();
        for (int i = 0; i < views.Count; i++)
        {
            var (view, reward, isLast) = (views[i], rewards[i], i == views.Count - 1);
            view.SetParent(_parentTransform, keepWorld: true);
            var flight = new FlyingItemConfig
            {
                FlyingObject = view,
                FlyTimeSeconds = RewardsFly / AnimationSpeed,
                StartImageSize = new Vector2(RewardSize),
                EndImageSize = new Vector2(RewardSize),
                ScaleAnimationUsed = true,
                ScaleCurve = Rise(0, until: 0.3f),
                WayPoints = GetPath(new Vector2(i * RewardDistance - (views.Count - 1) * RewardDistance / 2, RewardHeight), view.Position.AsVector2()),
                KeepAlive = true,
            };
            FlyingItem.Create(flight, () =>
            {
                if (_onRewardArrived is { } tell)
                    tell(Vector2.Zero, view, reward);
                else
                    view.Destroy();
                if (isLast)
                    End();
            });
        }
    }

    private void End()
    {
        _isAnimationInProgress = false;
        Once.Tell(ref _onRewardsShown);
    }
}
