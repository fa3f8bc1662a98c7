using Kernova.Ad;
using Microsoft.Extensions.DependencyInjection;

namespace Mirel.Debuggers;

/// <summary>Shows a film as the button of the main bar would get it, also between the rows of films.</summary>
public sealed class CheatAdsVideoInit : CheatsButton
{
    public override void Function()
    {
        FoldPanel();
        AdsVideoManager.Instance.ShowVideo(nameof(AdTarget.interface_v2));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        AdsVideoManager.Instance.VideoAvailabilityChangedEvent += VideoLoadedHandler;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        AdsVideoManager.Instance.VideoAvailabilityChangedEvent -= VideoLoadedHandler;
    }

    protected override void Refresh() => VideoLoadedHandler(AdsVideoManager.Instance.IsVideoAvailable());

    private void VideoLoadedHandler(bool isAvailable) => Label = isAvailable ? "Film" : "Film (none left)";
}

/// <summary>Unfolds two rows of buttons, with which testers play the part of those who show films.</summary>
public sealed class CheatShowAdButtons : CheatsButton
{
    [Authored] private SceneObject _firstLineBtn;
    [Authored] private SceneObject _secondLineBtn;

    private bool _isShown;

    public override void Function()
    {
        _isShown = !_isShown;
        Refresh();
    }

    protected override void Refresh()
    {
        (_firstLineBtn.Active, _secondLineBtn.Active) = (_isShown, _isShown);
        Label = _isShown ? "ADHide" : "ADShow";
    }
}

/// <summary>Who is asked for films: the game's own show, or the tester, whose films are only said to run.</summary>
public sealed class CheatFilmNetwork : CheatsButton
{
    private static MultiOrderedAggregator Networks => GameServices.Provider.GetRequiredService<MultiOrderedAggregator>();

    private static bool IsTester => Networks.GetAggregatorType() == MockAggregator.AggregatorType;

    public override void Function()
    {
        Networks.SwitchTo(IsTester ? LanternShowAggregator.AggregatorType : MockAggregator.AggregatorType);
        Refresh();
    }

    protected override void Refresh() => Label = "Films of " + Networks.GetAggregatorType();
}

/// <summary>The tester has a film, or none.</summary>
public sealed class CheatFilmThere : CheatsSwitch
{
    protected override string Name => "Film is there";

    protected override bool IsOn
    {
        get => Tester.IsVideoAvaliable;
        set
        {
            Tester.IsVideoAvaliable = value;
            Tester.FireAdLoaded(value);
        }
    }

    internal static MockAggregator Tester => GameServices.Provider.GetRequiredService<MockAggregator>();
}

/// <summary>The tester's film has come to its end, or was left before.</summary>
public sealed class CheatFilmEnd : CheatsButton
{
    [Authored] private bool _isSeen;

    public override void Function() => CheatFilmThere.Tester.FireAdRewarded(_isSeen);
}
