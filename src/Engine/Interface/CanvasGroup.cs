namespace Engine;

/// <summary>Fades all below it together, and says whether it answers touches.</summary>
public sealed class CanvasGroup : AlphaGroup
{
    /// <summary>Controls below can be used. Off, they show it and still keep touches from what lies behind.</summary>
    [Authored]
    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            foreach (var control in Owner.GetAllInChildren<Control>(inactive: true))
                control.RefreshLook();
        }
    } = true;

    /// <summary>Off, touches go through to what lies behind.</summary>
    [Authored]
    public bool CatchesTouches { get; set; } = true;
}
