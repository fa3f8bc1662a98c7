namespace Kernova.Utils;

/// <summary>Titled texts for a developer's window.</summary>
public interface IDebugTextData
{
    bool IsInited();

    void UpdateData();

    List<(string Title, string Text)> GetData();
}
