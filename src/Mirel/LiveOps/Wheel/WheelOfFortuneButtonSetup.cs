namespace UI.Setup.MainUI;

public sealed class WheelOfFortuneButtonSetup : AbstractMainButtonElement
{
    public static WheelOfFortuneButtonSetup Create() => new();
}
