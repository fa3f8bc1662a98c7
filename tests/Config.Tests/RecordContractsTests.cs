using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Config.Tests;

public sealed class RecordContractsTests
{
    [Fact]
    public void All_records_look_as_the_library_itself_would_have_them()
    {
        RecordContracts.Use();
        var ours = JsonConvert.DefaultSettings!().ContractResolver!;
        var theirs = new DefaultContractResolver();
        var records = new[] { typeof(Localization), typeof(RecordContracts) }.SelectMany(static known => known.Assembly.GetTypes())
            .Where(static type => type is { IsClass: true, IsAbstract: false, ContainsGenericParameters: false } && HasJsonNames(type));
        foreach (var record in records)
            Assert.Equal(Describe(theirs.ResolveContract(record)), Describe(ours.ResolveContract(record)));
    }

    private static bool HasJsonNames(Type type) => type.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .Concat<MemberInfo>(type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
        .Any(static member => Attribute.IsDefined(member, typeof(JsonPropertyAttribute)));

    private static string Describe(JsonContract contract) => string.Join('\n', (contract as JsonObjectContract)?.Properties
        .Select(static member => $"{member.PropertyName}: {member.PropertyType} {member.Readable} {member.Writable} {member.Ignored} {member.Converter} {member.Required}") ?? [])
        + $"\n{(contract as JsonObjectContract)?.CreatorParameters.Count} {contract} {contract.UnderlyingType} {contract.Converter} {contract.IsReference} {contract.OnDeserializedCallbacks.Count}"
        + $" {contract.OnDeserializingCallbacks.Count} {contract.OnSerializingCallbacks.Count} {contract.OnSerializedCallbacks.Count}";
}
