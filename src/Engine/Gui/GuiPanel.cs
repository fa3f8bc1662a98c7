namespace Engine;

/// <summary>A developers' tool over the game. All of them lie in one picture over everything else, which is there only while one of them runs.</summary>
public abstract class GuiPanel : Component
{
    /// <summary>Higher ones lie in front; of equals the last one that was touched.</summary>
    public virtual int Order => 0;

    /// <summary>Pixels for each unit.</summary>
    public virtual float Scale => 1;

    /// <summary>Backgrounds keep touches from the game. Buttons always do.</summary>
    public virtual bool CatchesTouches => true;

    /// <summary>Names all parts; see <see cref="Gui"/>.</summary>
    protected internal abstract void Draw(Gui gui);

    /// <summary>Escape was pressed.</summary>
    /// <returns>True when it was for this tool: then the game doesn't hear of it.</returns>
    protected internal virtual bool GoBack() => false;

    private protected override void Join() => GuiSurface.Open().Add(this);

    private protected override void Leave() => Game.Current.Gui.Alive()?.Remove(this);
}
