namespace Kernova.ABTests;

/// <summary>Which A/B tests the player takes part in.</summary>
public interface IABTestsProvider
{
    bool HasActiveTests();

    bool AddObject(int key, TokenABTest test);

    void RemoveObject(int key);

    /// <summary>"name_group " for each test; for reports.</summary>
    string GetAllTestsNames();

    /// <summary>Calls back with null when the server could not be asked.</summary>
    void GetABTestsFromServer(Action<List<TokenABTest>?> onResponce);

    /// <summary>The order of priority.</summary>
    IEnumerable<TokenABTest> GetTestsByIdDescending();

    /// <summary>The player's tests that are not among the received ones.</summary>
    List<TokenABTest> GetExpiredAbTests(List<TokenABTest> recievedTest);

    void ForceSave();
}

/// <summary>A player without tests.</summary>
public class VirtualABTestsProvider : IABTestsProvider
{
    public virtual bool HasActiveTests() => false;

    public virtual bool AddObject(int key, TokenABTest test) => false;

    public virtual void RemoveObject(int key) { }

    public virtual string GetAllTestsNames() => "";

    public virtual void GetABTestsFromServer(Action<List<TokenABTest>?> onResponce) => onResponce(null);

    public virtual IEnumerable<TokenABTest> GetTestsByIdDescending() => [];

    public virtual List<TokenABTest> GetExpiredAbTests(List<TokenABTest> recievedTest) => [];

    public virtual void ForceSave() { }
}
