using Kernova.UI.Setup;

namespace UI.Setup.Bubbles
{
    /// <summary>A bubble over something of the world. Bubbles stand beside the windows.</summary>
    public abstract class Bubble : AbstractSetup;
}

namespace Kernova.UI
{
    public interface IBubble
    {
        void Init(AbstractSetup? setup);

        void Show();
    }

    /// <summary>Waits until the player's save has reached the server.</summary>
    public interface IUploadWindow
    {
        void CompleteUpload();
    }
}
