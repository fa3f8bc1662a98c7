using System.Globalization;
using UI.Setup.Error;
using UI.Setup.Match3;
using UI.Setup.Message;

namespace UI;

/// <summary>The wheel of fortune. What it brings is settled before it turns, and the window stays until the prize has shown.</summary>
public sealed class WheelOfFortuneSection : WindowSection<WheelOfFortuneSetup>
{
    private const int FullTurns = 5;
    private const float SectorAngle = 360f / LuckyWheel.SectorsCount;
    private const float PrizeScale = 2.5f;

    /// <summary>Seconds from one look of the lamps to the next.</summary>
    private const float CalmBlink = 0.5f;
    private const float QuickBlink = 0.12f;
    private const float PointerTip = 14;

    [Authored] private UIButtonHolder _freeTurnButton;
    [Authored] private UIPurchaseButtonHolder _paidTurnButton;
    [Authored] private SceneObject _nextTurnTimerWrapper;
    [Authored] private Text _nextFreeTurnTimerText;
    [Authored] private Text _timer;
    [Authored] private SceneObject _readyLabel;

    /// <summary>Turns about its middle.</summary>
    [Authored] private SceneObject _circle;

    /// <summary>The first sector's thing; the others are copies, each turned on.</summary>
    [Authored] private WheelSector _sector;

    /// <summary>The first of the lamps around the wheel.</summary>
    [Authored] private SceneObject _lamp;
    [Authored] private int _lampsCount = 24;
    [Authored] private SceneObject _pointer;
    /// <summary>On the disc, over the first sector.</summary>
    [Authored] private SceneObject _wonLight;
    [Authored] private SceneObject _glory;
    [Authored] private float _prizeAnimationTime = 1.25f;

    private readonly List<WheelSector> _sectors = [];
    private readonly List<SceneObject> _lamps = [];
    private WheelSpin? _spin;
    private float _startAngle;
    private float _finalAngle;
    private float _rotationTime;
    private float _blinkTime;
    private int _look;
    private int _shownSeconds = -1;
    private bool _isFreeSpinAvailable;
    private bool _isWheelRotating;
    private bool _isPrizeAnimationInProcess;

    public bool IsInterfaceLocked => _isWheelRotating || _isPrizeAnimationInProcess;

    public bool IsSpinAvailable => _isFreeSpinAvailable || UIWheelOfFortuneController.Instance.IsPaidSpinEnabled;

    protected override bool IsCanClose => !IsInterfaceLocked;

    public override void InitWith(WheelOfFortuneSetup? setup)
    {
        base.InitWith(setup);
        SetHeaderText(Localization.String("match3.luckywheel.title"));
        if (_sectors.Count > 0)
            return;
        FillSectors();
        LightLamps();
    }

    /// <summary>Another window, such as the bank, may have covered this one while the wheel turned or the prize showed.</summary>
    public override void OnShow()
    {
        base.OnShow();
        if (_isWheelRotating)
            Rattle(true);
        if (_isPrizeAnimationInProcess)
            StartRoutine(ShowPrize(_spin!));
    }

    public void TurnWheelButtonClick()
    {
        if (IsInterfaceLocked || IsTooEarly)
            return;
        if (_isFreeSpinAvailable)
            TurnWheel(LuckyWheel.SpinForFree());
        else if (UIWheelOfFortuneController.Instance.IsPaidSpinEnabled)
            TurnWheelForCrystals();
    }

    protected override void SetVariables() => _isFreeSpinAvailable = LuckyWheel.IsFreeSpinAvailable;

    protected override void SetButtons() => Refresh();

    protected override void OnHideSection()
    {
        if (_isWheelRotating)
            Rattle(false);
    }

    protected override void UpdateWaitingVisual(bool isWaiting) => base.UpdateWaitingVisual(isWaiting || IsInterfaceLocked);

    protected override void OnFrame()
    {
        Blink();
        if (_isWheelRotating)
            Rotate();
        else if (!_isPrizeAnimationInProcess)
            ShowTime();
    }

    private static void Rattle(bool isOn) => AudioManager.Instance.ToggleLoopSound(SoundEnum.LuckyWheelLoop, isOn);

    private void FillSectors()
    {
        foreach (var prize in LuckyWheel.Config.Sectors.Take(LuckyWheel.SectorsCount))
        {
            var sector = _sectors.Count == 0 ? _sector : _sector.Copy(_sector.Owner.Parent);
            sector.Owner.LocalAngle = -SectorAngle * (_sectors.Count + 0.5f);
            sector.Show(prize.Item ?? "", prize.Value);
            _sectors.Add(sector);
        }
    }

    private void LightLamps()
    {
        for (int i = 0; i < _lampsCount; i++)
        {
            var lamp = i == 0 ? _lamp : _lamp.Copy(_lamp.Parent);
            lamp.LocalAngle = -360f / _lampsCount * (i + 0.5f);
            lamp.Active = i % 2 == 0;
            _lamps.Add(lamp);
        }
    }

    private void TurnWheelForCrystals()
    {
        int price = LuckyWheel.SpinCost, crystals = PortfolioManager.Instance.CrystalsCount;
        if (crystals < price)
        {
            InterfaceController.Instance.ShowWindow(
                NotEnoughCrystals.Create(() => InterfaceNeighbours.Bank.ExecuteShortage(new PaymentSource("shop", Subject: "spin"), price - crystals)));
            return;
        }
        if (LuckyWheel.SpinForCrystals() is not { } spin)
            return;
        AudioManager.PlaySound(SoundEnum.CoinPay);
        TurnWheel(spin);
    }

    private void TurnWheel(WheelSpin? spin)
    {
        if (spin is null)
            return;
        _spin = spin;
        // Clockwise, until the sector lies under the pointer.
        _finalAngle = -(360 - SectorAngle * (spin.Sector + 0.5f) + 360 * FullTurns);
        (_rotationTime, _isWheelRotating) = (0, true);
        Rattle(true);
        Refresh();
    }

    private void Rotate()
    {
        _rotationTime += Time.RealDelta;
        float a = MathF.Min(1, _rotationTime / LuckyWheel.RotationTime);
        float part = a * a * a * (a * (6 * a - 15) + 10);
        float angle = _startAngle + (_finalAngle - _startAngle) * part;
        _circle.LocalAngle = angle;
        // Nails stand between the sectors, and the pointer gives way to each.
        float sinceNail = MathF.Abs(angle % SectorAngle) / SectorAngle;
        _pointer.LocalAngle = a < 1 ? PointerTip * MathF.Max(0, 1 - sinceNail * 3) : 0;
        if (a < 1)
            return;
        _startAngle = _finalAngle % 360;
        ReceivePrize();
    }

    private void ReceivePrize()
    {
        (_isPrizeAnimationInProcess, _isWheelRotating) = (true, false);
        Rattle(false);
        AudioManager.PlaySound(SoundEnum.LuckyWheelPrize);
        Refresh();
        SetHeaderText(Localization.String("match3.luckywheel.won"));
        _wonLight.LocalAngle = _sectors[_spin!.Sector].Owner.LocalAngle;
        (_wonLight.Active, _glory.Active) = (true, true);
        _lamps.ForEach(static lamp => lamp.Active = true);
        StartRoutine(ShowPrize(_spin));
    }

    private IEnumerator<Wait> ShowPrize(WheelSpin spin)
    {
        yield return _sectors[spin.Sector].Highlight(PrizeScale, _prizeAnimationTime);
        _isPrizeAnimationInProcess = false;
        InterfaceController.Instance.ShowWindow(RewardItemList.Create([spin.Prize], static () => { }));
        // Under the other one nobody would see it shrink.
        Close();
    }

    private void Refresh()
    {
        bool isPaid = !_isFreeSpinAvailable && UIWheelOfFortuneController.Instance.IsPaidSpinEnabled;
        bool isFree = !isPaid;
        string caption = Localization.String("match3.luckywheel.go");
        _freeTurnButton.SetActive(isFree && !_isPrizeAnimationInProcess);
        _paidTurnButton.SetActive(isPaid && !_isPrizeAnimationInProcess);
        if ((isPaid ? _paidTurnButton : _freeTurnButton).GetOrInstantiate() is { } button)
        {
            button.InitWith(TurnWheelButtonClick, caption);
            if (isPaid)
                button.SetIconAndCount(LuckyWheel.SpinCost, withDescription: true, iconIndex: 0);
            button.Interactable = !IsInterfaceLocked && IsSpinAvailable;
        }
        ButtonClose.Alive()?.Owner.Active = !IsInterfaceLocked;
        _readyLabel.Active = _isFreeSpinAvailable && !IsInterfaceLocked;
        _nextTurnTimerWrapper.Active = LuckyWheel.Config.IsFreeSpinEnabled && !_isFreeSpinAvailable && !IsInterfaceLocked;
        _nextFreeTurnTimerText.Value = Localization.String(
            UIWheelOfFortuneController.Instance.IsPaidSpinEnabled ? "match3.luckywheel.nextfreeturn" : "match3.luckywheel.nextturn");
        _shownSeconds = -1;
    }

    private void ShowTime()
    {
        int seconds = LuckyWheel.TimeToFreeSpin;
        if (_isFreeSpinAvailable || seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        _timer.Value = StringFormatter.GetFormattedTime(int.Max(0, seconds), StringFormatter.TimeFormat.VeryCompactLocalizedTimeTwoDays);
        if (!LuckyWheel.IsFreeSpinAvailable)
            return;
        _isFreeSpinAvailable = true;
        Refresh();
    }

    private void Blink()
    {
        _blinkTime += Time.RealDelta;
        if (_isPrizeAnimationInProcess || _blinkTime < (_isWheelRotating ? QuickBlink : CalmBlink))
            return;
        _blinkTime = 0;
        _look++;
        for (int i = 0; i < _lamps.Count; i++)
            _lamps[i].Active = (i + _look) % 2 == 0;
    }
}

/// <summary>What lies in one sector of the wheel.</summary>
public sealed class WheelSector : Component
{
    [Authored] private Image _icon;
    [Authored] private Text _count;

    public void Show(string item, int value)
    {
        ImageLoader.Instance.SetSpriteToImageIfPresent(_icon, JConfigResource.Find(item)?.Lib?.Icon);
        _count.Value = item == PortfolioManager.RESOURCES_ENDLESS_LIVES
            ? StringFormatter.GetFormattedTime(value, StringFormatter.TimeFormat.CompactLocalizedNoDaysTime)
            : value.ToString(CultureInfo.InvariantCulture);
    }

    public Tween Highlight(float scale, float seconds)
    {
        _count.Owner.Active = false;
        Owner.Index = Owner.Parent!.Children.Count - 1;
        return Tween.Scale(_icon.Owner, scale, seconds).Ease(Ease.InBounce).InRealTime();
    }
}
