namespace Engine;

/// <summary>Fades all graphics on its object and below together.</summary>
public class AlphaGroup : Component, IFaded
{
    [Authored]
    public float Alpha { get; set; } = 1;

    /// <summary>Groups above have no say in what lies below this one.</summary>
    [Authored]
    public bool IgnoreParents { get; set; }

    private protected override void Join() => Game.Current.NoteTreeChange();

    private protected override void Leave() => Game.Current.NoteTreeChange();
}
