using Kernova.Saves;

namespace Mirel.Location;

public sealed class CollectionSceneData : EmptyChangableData
{
    [JsonProperty("info")]
    public TokenCollectionScenesData Info { get; } = new();
}

/// <summary>The state of each collection scene that the player has advanced.</summary>
public sealed class CollectionScenesEntry(ISaver saver) : AbstractMirelEntry<CollectionSceneData>(saver)
{
    public override string GetKey() => "collection_scenes";

    public void SaveScene(string scene, TokenCollectionScene record)
    {
        Data.Info.Scenes[scene] = record;
        SetChanged();
    }

    /// <summary>A scene without a record gets a new one that is not stored.</summary>
    public TokenCollectionScene GetSceneToken(string scene) => Data.Info.Scenes.GetValueOrDefault(scene) ?? new TokenCollectionScene();
}
