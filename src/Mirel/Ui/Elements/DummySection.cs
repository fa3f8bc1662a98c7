namespace Kernova.UI.Setup;

/// <summary>For keys that open nothing: its template says <c>isDummyElement</c>.</summary>
public sealed class DummySection : UISetupable<AbstractSetup>
{
    public override void InitWith(AbstractSetup? setup) { }

    public override void Show() { }

    public override void Close() { }

    public override void Destroy() { }
}
