namespace Kernova.UI;

/// <summary>Shows one of several pages.</summary>
public sealed class UIFoldController : Component
{
    [Authored] private List<SceneObject> _foldObjects = [];

    /// <summary>A number without a page hides all.</summary>
    public void ShowFolder(int foldId)
    {
        for (int i = 0; i < _foldObjects.Count; i++)
        {
            if (_foldObjects[i].IsAlive())
                _foldObjects[i].Active = i == foldId;
        }
    }
}
