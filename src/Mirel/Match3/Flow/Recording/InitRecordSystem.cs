namespace Match3.ECS.Systems;

/// <summary>Begins the record of the game with its seed and start boosters.</summary>
public sealed class InitRecordSystem(Contexts contexts, LevelRunParams runParams) : IInitializeSystem
{
    public void Initialize()
    {
        contexts.recording.SetRecordState(runParams.RandomSeed, runParams.StartBoosters);
        runParams.PersistenceProvider.UpdateRecord(contexts.recording);
    }
}
