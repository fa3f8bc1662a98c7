namespace Mirel.Story;

/// <summary>Shows the buttons that skip a part of the story once the player may.</summary>
public sealed class CutsceneSkipButtonController : MBSingleton<CutsceneSkipButtonController>, IFeatureActivator
{
    private const string SKIP_DIALOG_BUTTON_FEATURE_ID = "Dialogs.Skip";

    private readonly List<SceneObject> _skipButtons = [];
    private bool _isFeatureStarted;

    public void AddButton(SceneObject button)
    {
        if (_skipButtons.Contains(button))
            return;
        button.Active = _isFeatureStarted;
        _skipButtons.Add(button);
    }

    public void RemoveButton(SceneObject button) => _skipButtons.Remove(button);

    public void OnUnlocked(bool withAnimation)
    {
        _isFeatureStarted = true;
        foreach (var button in _skipButtons)
            button.Alive()?.Active = true;
    }

    /// <summary>Buttons that show already stay.</summary>
    public void OnLocked() => _isFeatureStarted = false;

    protected override void OnCreated() => UIFeatureManager.Instance.AddFeatureActivator(SKIP_DIALOG_BUTTON_FEATURE_ID, this);
}
