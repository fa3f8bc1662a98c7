using Kernova.UI.Setup;

namespace Kernova.UI;

/// <summary>The component at the root of a window, panel, button or bubble.</summary>
public abstract class UIBaseElement : RootObject
{
    /// <summary>Its setup opens nothing: it is closed right after it was set up.</summary>
    [Authored]
    public bool IsDummyElement { get; set; }

    /// <summary>Kept when closed, for the next show.</summary>
    public virtual bool IsReusable => false;

    public abstract void Show();

    public abstract void Close();

    /// <summary>Removes the whole object, not just this component.</summary>
    public new abstract void Destroy();

    /// <summary>Before every show; the first time nothing on the object has run yet.</summary>
    public abstract void Init(AbstractSetup? setup);

    /// <summary>Before a new show, an element that is still on its way out leaves at once.</summary>
    public virtual void CompleteClosing() { }

    public override string ToString() => IsDestroyed ? "(null)" : $"{GetType().FullName} at {Owner.Name}";
}
