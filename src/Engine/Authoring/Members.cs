using System.Collections.Concurrent;
using System.Linq.Expressions;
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
    private readonly Lazy<Action<object, object>> _copy;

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
        _copy = new Lazy<Action<object, object>>(() => Copying.Compile(type, _all));
    }

    /// <summary>Those of base classes first.</summary>
    public IReadOnlyList<Member> All => _all;

    public static Members Of(Type type) => Tables.GetOrAdd(type, static t => new Members(t));

    /// <summary>By its name in files, without regard to case.</summary>
    public Member? Find(string name) => _byName.GetValueOrDefault(name.TrimStart('_'));

    /// <summary>Gives one instance the values of another; see <see cref="Copying"/>.</summary>
    internal void Copy(object from, object to) => _copy.Value(from, to);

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

    internal Member(MemberInfo info, string? name)
    {
        _info = info;
        Name = name ?? info.Name.TrimStart('_');
        Type = info is FieldInfo field ? field.FieldType : ((PropertyInfo)info).PropertyType;
    }

    public string Name { get; }

    public Type Type { get; }

    public bool CanWrite => _info is FieldInfo { IsInitOnly: false } or PropertyInfo { CanWrite: true };

    /// <summary>Declared without a question mark: it must not stay empty.</summary>
    public bool IsRequired => !Type.IsValueType && Nullability.ReadState == NullabilityState.NotNull;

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

    /// <summary>A compiled way to read it again and again. Keep what this returns.</summary>
    public Func<object, T> Getter<T>()
    {
        var target = Expression.Parameter(typeof(object));
        return Expression.Lambda<Func<object, T>>(Expression.Convert(On(target), typeof(T)), target).Compile();
    }

    /// <summary>A compiled way to write it again and again. Keep what this returns.</summary>
    public Action<object, T> Setter<T>()
    {
        var target = Expression.Parameter(typeof(object));
        var value = Expression.Parameter(typeof(T));
        return Expression.Lambda<Action<object, T>>(Expression.Assign(On(target), Expression.Convert(value, Type)), target, value).Compile();
    }

    internal MemberExpression On(Expression target)
    {
        target = Expression.Convert(target, _info.DeclaringType!);
        return _info is FieldInfo field ? Expression.Field(target, field) : Expression.Property(target, (PropertyInfo)_info);
    }

    public override string ToString() => $"{_info.DeclaringType!.Name}.{Name}";
}
