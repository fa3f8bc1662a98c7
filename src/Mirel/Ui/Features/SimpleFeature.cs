/*
 * Keeps a static flag for each feature type that tells whether the feature is unlocked: Init
 * registers the singleton with UIFeatureManager, whose calls to OnUnlocked and OnLocked set the
 * flag and raise Changed.
 */
namespace Events;

/// <summary>A feature that others ask for.</summary>
public abstract class SimpleFeature<T> : Singleton<T>, IFeatureActivator where T : SimpleFeature<T>, new()
{
    /// <summary>After <see cref="IsActive"/> was set.</summary>
    public static event Action? Changed;

    public static bool IsActive { get; private set; }

    /// <summary>
    /// If the manager already holds the feature as active, OnUnlocked runs within this call.
    /// </summary>
    public void Init() => UIFeatureManager.Instance.AddFeatureActivator(GetFeatureId(), this);

    public virtual void OnUnlocked(bool withAnimation) => Set(true);

    public virtual void OnLocked() => Set(false);

    /// <summary>Its name in the config of features.</summary>
    public abstract string GetFeatureId();

    private static void Set(bool isActive)
    {
        IsActive = isActive;
        Changed?.Invoke();
    }
}

public sealed class CraftFeature : SimpleFeature<CraftFeature>
{
    public override string GetFeatureId() => "Meta.Craft";
}

public sealed class EnergyFeature : SimpleFeature<EnergyFeature>
{
    public override string GetFeatureId() => "Meta.Energy";
}
