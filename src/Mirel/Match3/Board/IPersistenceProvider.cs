namespace Match3.ECS;

/// <summary>Where the record of a running game goes.</summary>
public interface IPersistenceProvider
{
    /// <summary>The record has gained a step.</summary>
    void UpdateRecord(RecordingContext recording);
}

/// <summary>Keeps nothing.</summary>
public sealed class MockPersistenceProvider : IPersistenceProvider
{
    public void UpdateRecord(RecordingContext recording)
    {
    }
}
