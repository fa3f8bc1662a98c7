namespace Kernova.UI;

/// <summary>Base of panels that show and hide their parts.</summary>
public abstract class PanelWithButtons : RootObject
{
    protected static void ToggleGameObject(SceneObject? sceneObject, bool enable)
    {
        sceneObject.Alive()?.Active = enable;
    }

    protected static void ToggleButton(Button? button, bool enable) => ToggleGameObject(button.Alive()?.Owner, enable);
}
