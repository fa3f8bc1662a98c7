using GameCore.Scripting;

namespace Scripts.Scripting;

/// <summary>
/// Keeps the player from the place while a script shows something there. It ends with the instruction, and at the latest with
/// the run of its case: a place that is left in the middle of a scene cuts walks and camera moves off without a word.
/// </summary>
/// <param name="holdsCamera">The camera doesn't go back to the avatar meanwhile.</param>
internal sealed class ScriptHold(Instruction holder, bool holdsCamera = false)
{
    private bool _isTaken;

    public void Take(CaseContext context)
    {
        if (_isTaken || context.IsOver)
            return;
        _isTaken = true;
        context.Ended += Release;
        if (holdsCamera)
            CameraController.Instance?.ReturnToAvatarLock.Lock(holder);
        InterfaceController.ToggleGameInteractions(enable: false, holder);
    }

    public void Release()
    {
        if (!_isTaken)
            return;
        _isTaken = false;
        if (holdsCamera)
            CameraController.Instance?.ReturnToAvatarLock.Unlock(holder);
        InterfaceController.ToggleGameInteractions(enable: true, holder);
    }
}
