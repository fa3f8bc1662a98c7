using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// The authored members of a class: what templates fill, copies carry over, clips move and checks look at.
/// Components and scene objects mark theirs with <see cref="AuthoredAttribute"/>; of plain data all that is public counts.
/// </summary>
public sealed class Members
{
    private const BindingFlags OwnMembers =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, Members> Tables = new();

    private readonly Dictionary<string, Member> _byName = new(StringComparer.OrdinalIgnoreCase);
    private readonly List<Member> _all = [];

    private Members(Type type)
    {
        bool isPlain = !typeof(IMortal).IsAssignableFrom(type);
        for (var t = type; t is not null && t != typeof(object); t = t.BaseType)
        {
            int position = 0;
            // Asked for all members, the runtime would keep a description of each method, too.
            foreach (var info in t.GetProperties(OwnMembers).Concat<MemberInfo>(t.GetFields(OwnMembers)))
            {
                var attribute = info.GetCustomAttribute<AuthoredAttribute>();
                if (attribute is null && !(isPlain && IsOpen(info)))
                    continue;
                var member = new Member(info, attribute?.Name);
                // A class may declare a member of its base anew; its own one counts.
                if (_byName.TryAdd(member.Name, member))
                    _all.Insert(position++, member);
            }
        }
    }

    /// <summary>Those of base classes first.</summary>
    public IReadOnlyList<Member> All => _all;

    public static Members Of(Type type) => Tables.GetOrAdd(type, static t => new Members(t));

    /// <summary>By its name in files, without regard to case.</summary>
    public Member? Find(string name) => _byName.GetValueOrDefault(name.TrimStart('_'));

    /// <summary>Gives one instance the values of another; see <see cref="Copying"/>.</summary>
    internal void Copy(object from, object to)
    {
        foreach (var member in _all)
            member.Copy(from, to);
    }

    private static bool IsOpen(MemberInfo info) => info switch
    {
        FieldInfo field => field is { IsPublic: true, IsInitOnly: false },
        PropertyInfo property => property is { GetMethod.IsPublic: true, SetMethod.IsPublic: true } && property.GetIndexParameters().Length == 0,
        _ => false,
    };
}

/// <summary>One authored field or property.</summary>
public sealed class Member
{
    private readonly MemberInfo _info;
    private readonly Lazy<Func<object, object?>?> _copier;

    internal Member(MemberInfo info, string? name)
    {
        _info = info;
        Name = name ?? info.Name.TrimStart('_');
        Type = info is FieldInfo field ? field.FieldType : ((PropertyInfo)info).PropertyType;
        _copier = new(() => Copying.Of(Type));
    }

    public string Name { get; }

    public Type Type { get; }

    public bool CanWrite => _info is FieldInfo { IsInitOnly: false } or PropertyInfo { CanWrite: true };

    /// <summary>Declared without a question mark: it must not stay empty.</summary>
    public bool IsRequired => !Type.IsValueType && Nullability.ReadState == NullabilityState.NotNull;

    public bool IsDeclaredIn(Assembly assembly) => _info.Module.Assembly == assembly;

    private NullabilityInfo Nullability => _info is FieldInfo own
        ? new NullabilityInfoContext().Create(own)
        : new NullabilityInfoContext().Create((PropertyInfo)_info);

    public object? Get(object target) => _info is FieldInfo field ? field.GetValue(target) : ((PropertyInfo)_info).GetValue(target);

    public void Set(object target, object? value)
    {
        if (_info is FieldInfo field)
            field.SetValue(target, value);
        else
            ((PropertyInfo)_info).SetValue(target, value);
    }

    /// <summary>A quick way to read a property again and again. Keep what this returns.</summary>
    public Func<object, T> Getter<T>() =>
        _info is PropertyInfo { GetMethod: { } get } ? (Func<object, T>)Call<T>(nameof(ReadBy), get) : target => (T)Get(target)!;

    /// <summary>A quick way to write a property again and again. Keep what this returns.</summary>
    public Action<object, T> Setter<T>() =>
        _info is PropertyInfo { SetMethod: { } set } ? (Action<object, T>)Call<T>(nameof(WriteBy), set) : (target, value) => Set(target, value);

    internal void Copy(object from, object to)
    {
        if (typeof(ListenerList).IsAssignableFrom(Type))
        {
            ListenerList.CopyBound((ListenerList)Get(from)!, (ListenerList)Get(to)!);
        }
        else if (CanWrite)
        {
            object? value = Get(from);
            Set(to, value is not null && _copier.Value is { } copier ? copier(value) : value);
        }
    }

    private static Func<object, T> ReadBy<TOwner, T>(MethodInfo get)
    {
        var read = get.CreateDelegate<Func<TOwner, T>>();
        return target => read((TOwner)target);
    }

    private static Action<object, T> WriteBy<TOwner, T>(MethodInfo set)
    {
        var write = set.CreateDelegate<Action<TOwner, T>>();
        return (target, value) => write((TOwner)target, value);
    }

    private static object Call<T>(string way, MethodInfo accessor) => typeof(Member).GetMethod(way, BindingFlags.Static | BindingFlags.NonPublic)!
        .MakeGenericMethod(accessor.DeclaringType!, typeof(T)).Invoke(null, [accessor])!;

    public override string ToString() => $"{_info.DeclaringType!.Name}.{Name}";
}
