namespace Kernova.UI;

/// <summary>Waits until the player's save has reached the server.</summary>
public interface IUploadWindow
{
    void CompleteUpload();
}
