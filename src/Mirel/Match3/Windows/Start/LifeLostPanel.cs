using UI;
using UI.Drop;

namespace Match3.Windows;

/// <summary>Ilvie comes and sighs, the lost life flies away, and energy comes out of it. What it shows has been credited before.</summary>
public sealed class LifeLostPanel : Component
{
    private const string ILVIE_LOST_IDLE = "idle";
    private const string ILVIE_LOST_SIGH = "sigh";
    private const int MostEnergy = 5;
    private const float SighTime = 0.5f;
    private const float CounterShowTime = 4;
    private const float EnergyDelay = 1.2f;
    private const float FirstFlightTime = 0.65f;
    private const float FlightTimeStep = 0.07f;
    private const float EnergyInterval = 0.12f;

    /// <summary>Plays "LifeFly".</summary>
    [Authored] private StateAnimator _heartAnimator;

    /// <summary>Where energy comes out.</summary>
    [Authored] private SceneObject _heartHit;

    /// <summary>Rises when it is switched on.</summary>
    [Authored] private StateAnimator _ilvieShowingAnimator;

    [Authored] private Skeleton _ilvieAnimator;
    [Authored] private Sprite _lightning;

    /// <summary>Ilvie waits until the window stands.</summary>
    public void Prepare(bool isLost) => (Owner.Active, _ilvieShowingAnimator.Owner.Active) = (isLost, false);

    public void AnimateSadIlvie() => StartRoutine(BeSad());

    protected override void OnCreated() => _ilvieAnimator.Completed += static (ilvie, playback) =>
    {
        if (playback.Clip.Name == ILVIE_LOST_SIGH)
            ilvie.Play(ILVIE_LOST_IDLE, loop: true);
    };

    protected override void OnEnabled() => _heartAnimator.Owner.Active = false;

    private IEnumerator<Wait> BeSad()
    {
        _ilvieShowingAnimator.Owner.Active = true;
        _ilvieAnimator.Play(ILVIE_LOST_SIGH, loop: false);
        AudioManager.PlaySound(M3SoundEnum.IlvieSad);
        yield return Wait.RealSeconds(SighTime);
        _heartAnimator.Owner.Active = true;
        _heartAnimator.Play("LifeFly");
        if (EnergyFeature.IsActive)
            yield return StartRoutine(TurnIntoEnergy());
    }

    private IEnumerator<Wait> TurnIntoEnergy()
    {
        int count = ObjectScene.CurrentM3Level is { IsLost: true } level ? Math.Min(MostEnergy, level.EnergyReward) : MostEnergy;
        if (count <= 0)
            yield break;
        UIEnergyButtonController.ShowPanelForDrop(CounterShowTime);
        yield return Wait.RealSeconds(EnergyDelay);
        AudioManager.PlaySound(SoundEnum.EnergyLoose);
        var counter = UIEnergyButtonController.Instance;
        var start = _heartHit.Position.AsVector2();
        for (int i = 0; i < count; i++)
        {
            FlyingItem.Create(
                new FlyingItemConfig
                {
                    Sprite = _lightning,
                    WayPoints = [start, start + Vector2.UnitX * 200, counter.GetDropPosition() ?? default],
                    FlyTimeSeconds = FirstFlightTime - i * FlightTimeStep,
                    RotationAnimationUsed = true,
                    LandingSound = SoundEnum.RewardLanded,
                },
                () => counter.DropFinished("energy", 1));
            yield return Wait.RealSeconds(EnergyInterval);
        }
    }
}
