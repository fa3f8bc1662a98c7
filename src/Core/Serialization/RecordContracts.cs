using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Kernova.Utils;

/// <summary>
/// How the classes of records and saves look as JSON. By itself the library searches all methods of each class for callbacks and
/// keeps a description of every member for every class that inherits it, which costs time at the start and memory for ever. Plain
/// records are spared that; whoever wants to know that it has been read has a method <c>[OnDeserialized] HandleRead</c>.
/// </summary>
public sealed class RecordContracts : DefaultContractResolver
{
    private const string Callback = "HandleRead";
    private const BindingFlags OwnMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly JsonSerializerSettings Settings = new() { ContractResolver = new RecordContracts() };

    private RecordContracts()
    {
        // No class has methods or members that decide by their name what is written.
        IgnoreShouldSerializeMembers = true;
        IgnoreIsSpecifiedMembers = true;
    }

    /// <summary>From now on, wherever nothing else is asked for.</summary>
    public static void Use() => JsonConvert.DefaultSettings = static () => Settings;

    protected override JsonObjectContract CreateObjectContract(Type type)
    {
        if (!IsPlain(type))
            return base.CreateObjectContract(type);
        var rules = type.GetCustomAttribute<JsonObjectAttribute>();
        var contract = new JsonObjectContract(type)
        {
            Converter = ResolveContractConverter(type),
            DefaultCreator = () => Activator.CreateInstance(type)!,
            MemberSerialization = rules?.MemberSerialization ?? MemberSerialization.OptOut,
        };
        if (rules?.ItemNullValueHandling == NullValueHandling.Ignore)
            contract.ItemNullValueHandling = NullValueHandling.Ignore;
        foreach (var property in CreateProperties(type, contract.MemberSerialization))
            contract.Properties.AddProperty(property);
        return contract;
    }

    protected override List<MemberInfo> GetSerializableMembers(Type objectType)
    {
        if (!IsPlain(objectType))
            return base.GetSerializableMembers(objectType);
        // What a class overrides or hides is its own.
        return [.. ClassesOf(objectType).SelectMany(static type => type.GetFields(OwnMembers).Concat<MemberInfo>(type.GetProperties(OwnMembers)))
            .Where(IsWritten).DistinctBy(static member => member.Name)];
    }

    /// <summary>Made without parameters, and not interested in how it is read.</summary>
    private static bool IsPlain(Type type) => type.IsClass && type.GetConstructors() is [var only] && only.GetParameters().Length == 0
        && ClassesOf(type).All(static type => type.GetMethod(Callback, OwnMembers) is null);

    private static IEnumerable<Type> ClassesOf(Type? type)
    {
        for (; type is not null && type != typeof(object); type = type.BaseType)
            yield return type;
    }

    private static bool IsWritten(MemberInfo member) => member switch
    {
        PropertyInfo { Name: "Item" } list when list.GetIndexParameters().Length > 0 => false,
        FieldInfo { IsPublic: true } or PropertyInfo { GetMethod.IsPublic: true } or PropertyInfo { SetMethod.IsPublic: true } => true,
        _ => Attribute.IsDefined(member, typeof(JsonPropertyAttribute)),
    };
}
