using KontagentCustomEvents;
using UI.Setup;
using UI.Setup.Error;

namespace Mirel.Crafting;

/// <summary>A process that a window can follow and speed up.</summary>
public interface IProgressProvider
{
    void SubscribeOnProgress(IProgressReceiver? receiver);

    void UnsubscribeOnProgress(IProgressReceiver? receiver);

    /// <summary>Asks the player first.</summary>
    void RequestProgressSpeedup();
}

public interface IProgressReceiver
{
    /// <summary>Comes once a frame while the process runs.</summary>
    void OnTimerProgress(int secondsLeft, TokenPriceCurrency speedUpPrice);

    void OnProgressEnded();
}

/// <summary>Something that an object needs time for. Its end is a moment, so it goes on while the game does not run.</summary>
/// <param name="sourceObjectPath">Kind of the object.</param>
public abstract class BaseProgress(string sourceObjectPath) : IProgressProvider
{
    private readonly List<IProgressReceiver> _receivers = [];

    /// <summary>Its time is over, or it was sped up.</summary>
    public event Action? Finished;

    public bool IsInProgress { get; protected set; }

    /// <summary>In seconds.</summary>
    public int TotalTime { get; protected set; }

    /// <summary>In UTC ticks; <see cref="TokenCachedMachine.NoTime"/> for none.</summary>
    public long TimeEnd { get; protected set; } = TokenCachedMachine.NoTime;

    /// <summary>In whole seconds; negative once the end has passed.</summary>
    public int TimeLeft => (int)Math.Clamp((TimeEnd - SynchronousDateTime.UtcNow.Ticks) / TimeSpan.TicksPerSecond, int.MinValue, int.MaxValue);

    /// <summary>Patience costs nothing.</summary>
    public static TokenPriceCurrency SpeedUpPrice => TokenPriceCurrency.ZERO_CRYSTALS;

    protected string SourceObjectPath { get; } = sourceObjectPath;

    /// <summary>What is being made or repaired.</summary>
    protected abstract string Subject { get; }

    public void SubscribeOnProgress(IProgressReceiver? receiver)
    {
        if (receiver is not null && !_receivers.Contains(receiver))
            _receivers.Add(receiver);
    }

    public void UnsubscribeOnProgress(IProgressReceiver? receiver)
    {
        if (receiver is not null)
            _receivers.Remove(receiver);
    }

    public void RequestProgressSpeedup()
    {
        int price = SpeedUpPrice.Value;
        int shortage = price - PortfolioManager.Instance.CrystalsCount;
        InterfaceController.Instance.ShowWindow(shortage > 0
            ? NotEnoughCrystalsToBuy.Create(() => InterfaceNeighbours.Bank.ExecuteShortage(null, shortage))
            : CreateWindowSetup(isSure =>
            {
                if (isSure && IsInProgress)
                    PaySpeedup(price);
            }));
    }

    public void ShowProgressWindow()
    {
        if (IsInProgress && SynchronousDateTime.UtcNow.Ticks < TimeEnd)
            ShowProgressWindowInternal();
    }

    /// <summary>What happens in a frame.</summary>
    public void Update()
    {
        if (!IsInProgress)
            return;
        int left = TimeLeft;
        if (left < 1)
        {
            FinishProgress();
            return;
        }
        for (int i = _receivers.Count - 1; i >= 0; i--)
            _receivers[i].OnTimerProgress(left, SpeedUpPrice);
    }

    /// <summary>What it was for has come in another way: it ends without a result.</summary>
    public void Cancel()
    {
        (IsInProgress, TimeEnd) = (false, TokenCachedMachine.NoTime);
        CloseProgressWindow();
    }

    /// <summary>Nobody waits for it any more: the place was left.</summary>
    public void Abandon()
    {
        IsInProgress = false;
        _receivers.Clear();
        Finished = null;
    }

    /// <summary>Asks whether the price shall be paid.</summary>
    protected abstract AbstractWindow CreateWindowSetup(Action<bool> onChoice);

    protected abstract void ShowProgressWindowInternal();

    protected void Run(int seconds)
    {
        TotalTime = seconds;
        TimeEnd = SynchronousDateTime.UtcNow.AddSeconds(seconds).Ticks;
        IsInProgress = true;
    }

    /// <summary>It has started in an earlier game. It takes no longer than its time, even after the clock was set back.</summary>
    protected void Resume(long timeEnd, int totalTime)
    {
        var now = SynchronousDateTime.UtcNow;
        (TimeEnd, TotalTime) = (long.Min(timeEnd, now.AddSeconds(totalTime).Ticks), totalTime);
        if (TimeEnd < now.Ticks)
            FinishProgress();
        else
            IsInProgress = true;
    }

    /// <summary>The end for whatever reason.</summary>
    protected virtual void FinishProgress()
    {
        IsInProgress = false;
        CloseProgressWindow();
        Finished?.Invoke();
    }

    protected virtual void SpeedProgress() => FinishProgress();

    /// <summary>Also one that still waits for the end of a loading.</summary>
    private void CloseProgressWindow()
    {
        InterfaceController.Instance.RemoveFromQueue(waiting => waiting is UI.Setup.Making.MakingProgress window && window.ProgressProvider == this);
        IProgressReceiver[] receivers = [.. _receivers];
        _receivers.Clear();
        foreach (var receiver in receivers)
            receiver.OnProgressEnded();
    }

    private void PaySpeedup(int price)
    {
        var spent = PortfolioManager.Instance.Spend(ECurrency.Crystals, price);
        if (spent is not null)
            new TrackSpeedUpCommand(spent, new PaymentSource(SourceObjectPath, Subject, "speed_up", $"{TimeLeft}")).Execute();
        SpeedProgress();
    }
}
