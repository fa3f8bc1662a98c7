using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Kernova.Utils;

/// <summary>
/// How the classes of records and saves look as JSON. By itself the library searches all methods of each class for callbacks and
/// keeps a description of every one, which costs time at the start and memory for ever. Plain records are spared that; whoever
/// wants to know that it has been read has a method <c>[OnDeserialized] HandleRead</c>.
/// </summary>
public sealed class RecordContracts : DefaultContractResolver
{
    private const string Callback = "HandleRead";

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

    /// <summary>Made without parameters, and not interested in how it is read.</summary>
    private static bool IsPlain(Type type)
    {
        if (!type.IsClass || type.GetConstructors() is not [var only] || only.GetParameters().Length > 0)
            return false;
        if (type.GetConstructors(BindingFlags.Instance | BindingFlags.NonPublic).Any(static hidden => hidden.IsDefined(typeof(JsonConstructorAttribute))))
            return false;
        for (var own = type; own is not null; own = own.BaseType)
        {
            if (own.GetMethod(Callback, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly) is not null)
                return false;
        }
        return true;
    }
}
