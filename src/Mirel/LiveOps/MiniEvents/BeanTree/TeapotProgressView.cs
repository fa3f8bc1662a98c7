using System.Globalization;
using UI;

namespace minievents;

/// <summary>A teapot that fills with each step. Gifts float at the height of their milestones, and come out when the tea reaches them.</summary>
public sealed class TeapotProgressView : AbstractProgressView
{
    private const float FillTime = 1.5f;
    private const float LidAngle = 14;
    private const float LidTime = 0.4f;

    /// <summary>The first mark, copied for each further step.</summary>
    [Authored] private Image _division;

    [Authored] private Sprite _divisionOfGift;

    /// <summary>The first gift, copied for each further one.</summary>
    [Authored] private MiniEventProgressSegment _segment;

    [Authored] private Image _progress;
    [Authored] private Area _gradationArea;

    /// <summary>Stays empty above the highest mark.</summary>
    [Authored] private float _paddingTop = 30;

    [Authored] private Area _surface;

    /// <summary>Of the surface, over the height of the pot.</summary>
    [Authored] private Curve _widths = new(new(0, 0.55f), new(0.2f, 0.9f), new(0.5f, 1), new(0.85f, 0.86f), new(1, 0.7f));

    [Authored] private SceneObject _lid;
    [Authored] private Particles _steam;
    [Authored] private Text _counter;

    private readonly List<MiniEventProgressSegment> _segments = [];
    private int _count;
    private int _currentProgress;
    private Tween _filling;

    /// <summary>The tea has reached it, and it comes out with the next tap.</summary>
    private MiniEventProgressSegment? _nextPrizeSegment;

    private bool _isTapped;

    private static UIBeanTreeController Controller => UIBeanTreeController.Instance;

    private float Height => _gradationArea.Size.Y;

    private float PaddingTopNormalized => _paddingTop / Height;

    public override void ProcessAttachment()
    {
        if (_count == 0)
            Build();
        foreach (var segment in _segments)
            segment.Show(!Controller.IsTaken(segment.Gift));
    }

    public override void AnimateIdle(int progress)
    {
        _currentProgress = progress;
        Fill(CalculateFillAmount(progress));
        ShowCounts();
        _lid.LocalAngle = progress >= _count ? LidAngle : 0;
        _steam.Emits = progress >= _count;
    }

    public override void ProcessUserInput()
    {
        _isTapped = true;
        GiveDuePrize();
    }

    public override void Clear()
    {
        base.Clear();
        (_nextPrizeSegment, _isTapped) = (null, false);
        _filling.Cancel();
        _segments.ForEach(static segment => segment.Stop());
    }

    public override void SetDebugProgress()
    {
        base.Clear();
        AnimateProgressStep(DebugProgress);
    }

    protected override void AnimateProgressStep(int newProgress)
    {
        _currentProgress = newProgress;
        AudioManager.PlaySound(SoundEnum.BeantreeLevelUp);
        float time = InterfaceNeighbours.Debug.AreAnimationsSkipped ? FillTime / 10 : FillTime;
        _filling = Tween.Value(this, _progress.FillAmount, CalculateFillAmount(newProgress), time, Fill).Ease(Ease.OutCirc).InRealTime().Then(() =>
        {
            ShowCounts();
            if (newProgress >= _count)
                OpenLid();
            OnProgressStepAnimated();
        });
    }

    protected override void TryGiveNextPrize()
    {
        _nextPrizeSegment = _segments.Find(static segment => segment.Gift.MileStone == Controller.NextMileStone);
        GiveDuePrize();
    }

    private void GiveDuePrize()
    {
        if (!_isTapped || _nextPrizeSegment.Alive() is not { } due)
            return;
        _nextPrizeSegment = null;
        due.ReceivePrize(() => OnPrizeAnimationComplete(due.Gift.MileStone));
    }

    private float CalculateFillAmount(int progress) => progress / (float)Math.Max(1, _count) * (1 - PaddingTopNormalized);

    private void Build()
    {
        _count = Controller.MaxProgress;
        float step = (Height - _paddingTop) / _count;
        var gifts = Controller.Gifts;
        for (int i = 1; i <= _count; i++)
        {
            var mark = i == 1 ? _division : _division.Copy(_division.Owner.Parent);
            mark.Owner.Area!.AnchoredPosition = new Vector2(0, step * i);
            if (!gifts.Exists(gift => gift.MileStone == i))
                continue;
            mark.Sprite = _divisionOfGift;
            mark.SetNativeSize();
        }
        foreach (var gift in gifts)
        {
            var segment = _segments.Count == 0 ? _segment : _segment.Copy(_segment.Owner.Parent);
            segment.Init(gift, step * Math.Clamp(gift.MileStone, 1, _count));
            _segments.Add(segment);
        }
    }

    private void Fill(float amount)
    {
        _progress.FillAmount = amount;
        _surface.Owner.Active = amount > 0;
        _surface.AnchoredPosition = new Vector2(0, Height * amount);
        _surface.Owner.LocalScale = new Vector3(_widths.At(amount), 1, 1);
    }

    private void ShowCounts() => _counter.Value = string.Create(CultureInfo.InvariantCulture, $"{_currentProgress}/{_count}");

    private void OpenLid()
    {
        Tween.Rotate(_lid, LidAngle, LidTime).Ease(Ease.OutBack).InRealTime();
        _steam.Emits = true;
    }
}

/// <summary>A gift at its milestone.</summary>
public sealed class MiniEventProgressSegment : Component
{
    private const float ReceiveTime = 1.25f;
    private const float ReceiveScale = 2.5f;

    [Authored] private Text _label;
    [Authored] private SceneObject _prize;
    [Authored] private Image _prizeIcon;

    public TokenMiniEventGift Gift { get; private set; } = null!;

    public void Init(TokenMiniEventGift gift, float height)
    {
        Gift = gift;
        Owner.Area!.AnchoredPosition = new Vector2(0, height);
        _label.Value = gift.MileStone.ToString(CultureInfo.InvariantCulture);
        ImageLoader.Instance.SetSpriteToImageIfPresent(_prizeIcon, gift.Icon);
    }

    public void Show(bool isThere)
    {
        Owner.Active = isThere;
        _prize.LocalScale = Vector3.One;
    }

    public void ReceivePrize(Action callback)
    {
        AudioManager.PlaySound(SoundEnum.AdsReward);
        Owner.PlaceLast();
        float time = InterfaceNeighbours.Debug.AreAnimationsSkipped ? ReceiveTime / 10 : ReceiveTime;
        Tween.Scale(_prize, ReceiveScale, time).Ease(Ease.InBounce).InRealTime().Then(() =>
        {
            Owner.Active = false;
            callback();
        });
    }

    public void Stop() => Tween.Cancel(_prize);
}
