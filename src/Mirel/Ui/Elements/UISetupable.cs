namespace Kernova.UI.Setup;

/// <summary>An element that is filled from one kind of setup.</summary>
public abstract class UISetupable<TSetup> : UIBaseElement where TSetup : AbstractSetup
{
    private string _keyName = "";

    /// <summary>That of the setup it shows.</summary>
    public string KeyName
    {
        get
        {
            if (_keyName.Length > 0)
                return _keyName;
            Log.Error("Requesting KeyName of a non-Init window, this should not happen");
            return AbstractSetup.KeyName(typeof(TSetup));
        }
    }

    public override void Init(AbstractSetup? setup)
    {
        _keyName = setup?.KeyName() ?? "";
        if (setup is not TSetup)
        {
            string got = setup is null ? "null setup" : "incompatible " + setup.KeyName();
            EngineLog.Error($"Trying to init window {AbstractSetup.KeyName(typeof(TSetup))} with {got}");
        }
        InitWith(setup as TSetup);
    }

    /// <param name="setup">Null after one of the wrong type, which has been logged.</param>
    public virtual void InitWith(TSetup? setup) { }
}
