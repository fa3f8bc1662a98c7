using Mirel.Location.Config;
using UI.Setup;
using UI.Setup.Repair;

namespace Mirel.Crafting;

/// <summary>An object is being repaired.</summary>
public sealed class RepairProgress(JConfigLocationObject config) : BaseProgress(config.Self ?? "")
{
    private TokenStateScript? _script;

    protected override string Subject => SourceObjectPath;

    public void StartRepair(TokenStateScript script)
    {
        _script = script;
        Run(script.Time);
    }

    public void Load(long repairEnd, TokenStateScript script)
    {
        _script = script;
        Resume(repairEnd, script.Time);
    }

    protected override void FinishProgress()
    {
        TimeEnd = TokenCachedMachine.NoTime;
        base.FinishProgress();
    }

    protected override AbstractWindow CreateWindowSetup(Action<bool> onChoice) => RepairSpeedup.Create(SpeedUpPrice, onChoice);

    protected override void ShowProgressWindowInternal() =>
        InterfaceController.Instance.ShowWindow(global::UI.Setup.Repair.RepairProgress.Create(
            _script?.Title ?? config.Title, _script?.Icon ?? config.Lib?.Icon, this, SpeedUpPrice));
}
