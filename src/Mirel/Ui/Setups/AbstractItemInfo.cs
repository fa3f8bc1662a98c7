namespace UI.Setup.Info;

public abstract class AbstractItemInfo(TokenLibObject icon, int count, Action? onAccept) : AbstractMessage(onAccept)
{
    protected AbstractItemInfo(string icon, int count, Action? onAccept) : this(new TokenLibObject(icon, ""), count, onAccept) { }

    public int Count { get; } = count;

    public TokenLibObject Icon { get; } = icon;

    public abstract string TopDescription { get; }

    public abstract string BottomDescription { get; }
}
