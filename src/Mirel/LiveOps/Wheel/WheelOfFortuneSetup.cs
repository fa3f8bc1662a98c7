namespace UI.Setup.Match3;

public sealed class WheelOfFortuneSetup : AbstractWindow
{
    public static WheelOfFortuneSetup Create() => new();
}
