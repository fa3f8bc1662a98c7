/*
 * Checks that economy records lose nothing on the way through MessagePack. Each row gives a type
 * and a JSON text; the record read from it is serialized to bytes, read back and compared with the
 * first one.
 */
using MessagePack;
using Mirel.App;
using Mirel.Economy;
using Mirel.Services;
using Newtonsoft.Json;

namespace Config.Tests;

public sealed class EconomyRecordTests : IDisposable
{
    private readonly Store _store = new();

    public void Dispose() => _store.Dispose();

    /// <summary>
    /// The rows mix nulls, left out fields, negative and broken numbers, nested lists, and a text
    /// given once as a string and once as a list. A new record type needs a row here to be covered.
    /// </summary>
    [Theory]
    [InlineData(typeof(JConfigRecipesBySegment), """{ "recipes": { "a|b": { "well|broken": { "recipe": { "wood": -2, "well": 1 }, "enchance": { "x": "y" }, "time": 5, "discount": false } }, "default": null } }""")]
    [InlineData(typeof(JConfigBalance), """{ "recipes": { "well": { "wood": 2 } } }""")]
    [InlineData(typeof(JConfigUserSegment), """{ "segments": [{ "segment": "a", "difficulty": 2.5, "parameters": [{ "event": "Level", "item": "5" }] }, { "segment": "b" }] }""")]
    [InlineData(typeof(JConfigResource), """{ "lib": { "icon": "icons/wood", "packs": [5, 10] }, "title": "wood", "tool_type": "Rare", "conditions": { "craft": 1, "find_placed": "well" } }""")]
    [InlineData(typeof(JConfigItemsMapping), """{ "map": { "old": "new" }, "remapping_message": { "header": "h", "reward": [{ "item": "a", "value": 2 }] } }""")]
    [InlineData(typeof(TokenDropGroupWithIcon), """{ "item": "a", "value": 2, "chance": 0.5, "group": [{ "item": "b" }], "item_list": "c", "icon": "icons/chest" }""")]
    [InlineData(typeof(TokenTimeChartPrice), """{ "price": { "item": "resources/real", "value": 5, "type": "RESOURCE" }, "time_range": 60 }""")]
    [InlineData(typeof(JConfigNotifications), """{ "limit": 2, "m3_lives": [{ "time": "1h", "text": "a", "priority": 3, "unlimited": true }], "offers": { "bank": [{ "text": ["b", "c"] }] } }""")]
    public void Records_of_the_economy_read_the_same_from_both_forms(Type type, string json)
    {
        object record = JsonConvert.DeserializeObject(json, type)!;
        object? read = MessagePackSerializer.Deserialize(type, MessagePackSerializer.Serialize(type, record));
        // Compared as JSON, so the types need no `Equals`. Both sides are written anew, because
        // the text of the row leaves out defaults.
        Assert.Equal(JsonConvert.SerializeObject(record), JsonConvert.SerializeObject(read));
    }
}
