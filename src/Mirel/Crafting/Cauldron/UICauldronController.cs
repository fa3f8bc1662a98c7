using Kernova.UI.Setup;
using UI;
using UI.Drop;
using UI.Setup.MainUI;

namespace Mirel.Crafting;

/// <summary>The cauldron on the main bar: it opens the cauldron of the place, and materials fly to it.</summary>
public sealed class UICauldronController : MBSingleton<UICauldronController>, IMainUIPanel, IPassiveCounter, IDropAcceptor
{
    /// <summary>Somebody has tapped the cauldron of the place itself.</summary>
    private const string OpenCall = "open_cauldron";

    private const float TimeToSettle = 1;

    private CauldronUIButton? _cauldronButton;
    private AvailabilityChecker? _availability;
    private bool _isActiveInUi;
    private bool _hasHotRecipe;
    private int _dropsExpected;

    /// <summary>The player has come far enough to craft.</summary>
    public bool IsAvailable
    {
        get
        {
            _availability?.Check();
            return _availability is { IsChecked: true };
        }
    }

    public string Id => AbstractSetup.KeyName(typeof(CauldronButton));

    /// <summary>What drops in the place waits until all windows are closed, and must not keep the cauldron before them.</summary>
    private static bool AreDropsHeld => InterfaceController.Instance.HasActiveWindows;

    private bool NeedToShow => CraftFeature.IsActive && _isActiveInUi;

    public void InitPanel()
    {
        CraftFeature.Changed += UpdatePanelState;
        SignalsContext.GetCallSignalByKey(OpenCall).AddListener(OpenCauldron);
        if (JConfigCauldronUI.Instance.Availability is { } availability)
            _availability = new AvailabilityChecker(availability, SetButtonAvailability);
        UpdatePanelState();
        _cauldronButton.Alive()?.RefreshBudge(_hasHotRecipe);
    }

    public void SetActiveInInterface(bool isNeedShow, UIPanelState state)
    {
        _isActiveInUi = isNeedShow;
        UpdatePanelState();
    }

    public void UpdatePanelState()
    {
        if (!_cauldronButton.IsAlive())
        {
            _cauldronButton = InterfaceController.Instance.ShowUIButton(CauldronButton.Create(), isShow: true) as CauldronUIButton;
            SetButtonAvailability(IsAvailable);
        }
        if (_dropsExpected == 0 || AreDropsHeld)
            ShowButtonActiveIfNeed();
        else
            ShowPassiveButton();
    }

    /// <param name="isHot">There are new recipes, or some that can be made now.</param>
    public void NotifyAboutUnviewedRecipes(bool isHot)
    {
        if (_hasHotRecipe == isHot)
            return;
        _hasHotRecipe = isHot;
        _cauldronButton.Alive()?.RefreshBudge(isHot);
    }

    /// <summary>What scripts and tutorials point at.</summary>
    public Button? GetCauldronButton() =>
        _cauldronButton.Alive()?.Owner.GetAllInChildren<Button>(inactive: true).Find(static button => button is { Enabled: true, Owner.ActiveInTree: true });

    public Vector2? GetDropPosition() => _cauldronButton.Alive()?.GetDropPosition();

    public void DropStarted(string item, int amount)
    {
        if (!_cauldronButton.IsAlive())
            return;
        _dropsExpected++;
        if (!_isActiveInUi && !InterfaceController.Instance.IsTimePaused && !AreDropsHeld && _dropsExpected == 1)
            ShowPassiveButton();
    }

    public void DropFinished(string item, int amount)
    {
        if (_cauldronButton.Alive() is not { } button)
            return;
        _dropsExpected = Math.Max(0, _dropsExpected - 1);
        button.BounceImpulse();
        if (_dropsExpected > 0)
            return;
        Loom.DelayCall(() =>
        {
            if (_dropsExpected == 0)
                ShowButtonActiveIfNeed();
        }, TimeToSettle);
    }

    public void ShowPassiveButton()
    {
        _cauldronButton.Alive()?.Show(true);
        _cauldronButton.Alive()?.SetButtonEnabled(false);
    }

    public void ShowButtonActiveIfNeed()
    {
        _cauldronButton.Alive()?.Show(NeedToShow);
        _cauldronButton.Alive()?.SetButtonEnabled(NeedToShow);
    }

    protected override void OnDestroyed()
    {
        CraftFeature.Changed -= UpdatePanelState;
        SignalsContext.GetCallSignalByKey(OpenCall).RemoveListener(OpenCauldron);
    }

    private void OpenCauldron() => _cauldronButton.Alive()?.OnButtonClick();

    private void SetButtonAvailability(bool isAvailable) => _cauldronButton.Alive()?.SetAvailable(isAvailable);
}
