using Kernova.UI.Setup;

namespace Kernova.UI;

public interface IBubble : IMortal
{
    void Init(AbstractSetup? setup);

    void Show();

    void ShowOnObject(SceneObject parent);

    /// <summary>Not once what it speaks of has left the view.</summary>
    bool IsSeen { get; }

    /// <summary>Its background, in the world.</summary>
    Rect Place { get; }

    /// <summary>The same where no edge of the view moves it.</summary>
    Rect OwnPlace { get; }

    /// <summary>How far it reaches above the place of its object.</summary>
    float GetShadowHeight();

    void Destroy();
}
