namespace Mirel.Tutorial;

/// <summary>A window in which a tutorial can keep the player until the tutorial's own way out.</summary>
public interface ILockableByTutorial
{
    /// <summary>From now on its close button does nothing.</summary>
    void LockUiExit();
}
