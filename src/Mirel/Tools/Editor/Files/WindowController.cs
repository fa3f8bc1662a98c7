/*
 * Shows either the board's camera or the canvas with the level list, never both after a switch; it
 * starts in board mode, so closing a window that was never opened does nothing.
 */
namespace LevelEditor;

/// <summary>Shows either the board or the list of levels.</summary>
public sealed class WindowController(BoardCamera boardCamera, Canvas windowCanvas, LoadLevelWindow window)
{
    private bool _isWindowMode;

    public void OpenLoadLevelWindow() => Switch(true);

    public void CloseLoadLevelWindow() => Switch(false);

    private void Switch(bool isWindowMode)
    {
        if (_isWindowMode == isWindowMode)
            return;
        _isWindowMode = isWindowMode;
        boardCamera.Owner.Active = !isWindowMode;
        windowCanvas.Owner.Active = isWindowMode;
        window.IsActive = isWindowMode;
    }
}
