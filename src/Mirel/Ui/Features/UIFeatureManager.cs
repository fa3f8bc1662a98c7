namespace Events;

/// <summary>Hears when its feature is unlocked or locked. Until then it is locked.</summary>
public interface IFeatureActivator
{
    void OnUnlocked(bool withAnimation);

    void OnLocked();
}

/// <summary>Shows parts of the interface once the player has come far enough for them.</summary>
public sealed class UIFeatureManager : Singleton<UIFeatureManager>
{
    private readonly Dictionary<string, IFeatureActivator> _featureActivators = [];
    private readonly Dictionary<string, EventBasedActivationController> _featureActivationControllers = [];
    private bool _isInitiated;

    public static Dictionary<string, TokenMainUiFeatures> FeatureSettings => JConfigFeatures.Instance.MainUi;

    /// <summary>Features without settings are unlocked now.</summary>
    public void Init()
    {
        foreach (var controller in _featureActivationControllers.Values)
            controller.CleanUp();
        _featureActivationControllers.Clear();
        _isInitiated = true;
        foreach (var (feature, settings) in FeatureSettings)
            _featureActivationControllers[feature] = new EventBasedActivationController(settings, isUnlocked => OnLockChanged(feature, isUnlocked));
        foreach (string feature in _featureActivators.Keys.Except(_featureActivationControllers.Keys).ToList())
            OnFeatureUnlock(feature, NeedAnimate(feature));
    }

    /// <summary>Takes the place of an earlier one for the same feature.</summary>
    public void AddFeatureActivator(string feature, IFeatureActivator? activator)
    {
        if (activator is null || !feature.IsFilled())
        {
            Log.Error(this, "Try to register feature callback, but callback or name is empty");
            return;
        }
        _featureActivators[feature] = activator;
        if (IsFeatureActive(feature))
            activator.OnUnlocked(NeedAnimate(feature));
    }

    public void RemoveFeatureActivator(IFeatureActivator? activator)
    {
        if (activator is null)
            Log.Error(this, "Try to remove null feature activator");
        else if (_featureActivators.FirstOrDefault(pair => ReferenceEquals(pair.Value, activator)).Key is { } feature)
            _featureActivators.Remove(feature);
        else
            Log.Error(this, $"Hasn't registered feature activator '{activator}' to remove");
    }

    public bool IsFeatureActive(string feature) => _isInitiated && _featureActivationControllers.GetValueOrDefault(feature)?.IsActive == true;

    /// <summary>What is there from the start, or comes while the player sees something else, just stands there.</summary>
    public bool NeedAnimate(string feature) =>
        FeatureSettings.GetValueOrDefault(feature)?.IsAnimated == true
        && InterfaceNeighbours.Course is { IsSceneLoading: false, IsReady: true, IsSkippingNow: false };

    public void OnFeatureUnlock(string feature, bool withAnimation) => _featureActivators.GetValueOrDefault(feature)?.OnUnlocked(withAnimation);

    public void OnFeatureLock(string feature) => _featureActivators.GetValueOrDefault(feature)?.OnLocked();

    private void OnLockChanged(string feature, bool isUnlocked)
    {
        if (isUnlocked)
            OnFeatureUnlock(feature, NeedAnimate(feature));
        else
            OnFeatureLock(feature);
    }
}
