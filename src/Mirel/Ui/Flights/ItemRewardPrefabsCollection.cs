/*
 * Finds the first entry whose Item equals the given name, and falls back to Default when none
 * matches or its Prefab is not alive.
 */
namespace NewUISystem.Items;

/// <summary>Which template shows an item as a reward.</summary>
public sealed class ItemRewardPrefabsCollection : DataAsset
{
    public Entry Default = new();
    public List<Entry> Items = [];

    public SceneObject? GetPrefabForItem(string item) => (Items.Find(entry => entry.Item == item)?.Prefab).Alive() ?? Default.Prefab.Alive();

    public sealed record Entry
    {
        public string Item = "";
        public SceneObject? Prefab;
    }
}
