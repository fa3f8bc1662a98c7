namespace Mirel.Services;

/// <summary>All statistics as one text. It is kept up to date from the first reading on.</summary>
public sealed class StatDebugTextData : IDebugTextData
{
    private readonly List<(string Title, string Text)> _data = [];

    public bool IsInited() => _data.Count > 0;

    public void UpdateData()
    {
        _data.Clear();
        _data.Add(("Stats", SaveFacade.Stats.ParamsToJson() ?? ""));
    }

    public List<(string Title, string Text)> GetData()
    {
        if (!IsInited())
            UpdateData();
        return _data;
    }
}
