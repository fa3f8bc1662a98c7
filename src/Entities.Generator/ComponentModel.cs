using System.Collections.Generic;
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;

namespace Entities.Generator
{
    /// <summary>What the generated code needs to know of a component class. Compared by value, so that unrelated edits generate nothing.</summary>
    internal sealed record ComponentModel(
        string FullName,
        string ShortName,
        bool IsUnique,
        ValueList<ContextModel> Contexts,
        ValueList<MemberModel> Members)
    {
        private const string Framework = "Entities.";

        private static readonly SymbolDisplayFormat TypeFormat = SymbolDisplayFormat.FullyQualifiedFormat
            .AddMiscellaneousOptions(SymbolDisplayMiscellaneousOptions.IncludeNullableReferenceTypeModifier);

        public bool IsFlag => Members.Count == 0;

        public string LowerName => char.ToLowerInvariant(ShortName[0]) + ShortName.Substring(1);

        /// <summary>Null when the class belongs to no context.</summary>
        public static ComponentModel? From(INamedTypeSymbol type)
        {
            var attributes = type.GetAttributes().Select(attribute => attribute.AttributeClass).OfType<INamedTypeSymbol>().ToList();
            var contexts = attributes.Where(attribute => attribute.BaseType?.ToDisplayString() == Framework + "ContextAttribute")
                .Select(attribute => new ContextModel(attribute.ContainingNamespace.ToDisplayString(), WithoutSuffix(attribute.Name, "Attribute")))
                .ToList();
            if (contexts.Count == 0)
                return null;

            return new ComponentModel(
                type.ToDisplayString(),
                WithoutSuffix(type.Name, "Component"),
                attributes.Any(attribute => attribute.ToDisplayString() == Framework + "UniqueAttribute"),
                new ValueList<ContextModel>(contexts),
                new ValueList<MemberModel>(type.GetMembers().Select(MemberOf).OfType<MemberModel>()));
        }

        private static MemberModel? MemberOf(ISymbol member)
        {
            if (member.IsStatic || member.DeclaredAccessibility != Accessibility.Public)
                return null;
            var type = member switch
            {
                IFieldSymbol field => field.Type,
                IPropertySymbol { SetMethod: not null, IsIndexer: false } property => property.Type,
                _ => null,
            };
            return type is null ? null : new MemberModel(member.Name, type.ToDisplayString(TypeFormat),
                member.GetAttributes().Any(attribute => attribute.AttributeClass?.ToDisplayString() == Framework + "EntityIndexAttribute"));
        }

        private static string WithoutSuffix(string name, string suffix) =>
            name.EndsWith(suffix, StringComparison.Ordinal) ? name.Substring(0, name.Length - suffix.Length) : name;
    }

    internal sealed record ContextModel(string Namespace, string Name)
    {
        public string PropertyName => char.ToLowerInvariant(Name[0]) + Name.Substring(1);
    }

    internal sealed record MemberModel(string Name, string Type, bool IsIndexed)
    {
        public string Parameter => "new" + char.ToUpperInvariant(Name[0]) + Name.Substring(1);
    }

    internal sealed class ValueList<T>(IEnumerable<T> items) : IEquatable<ValueList<T>>
    {
        public ImmutableArray<T> Items { get; } = items.ToImmutableArray();

        public int Count => Items.Length;

        public bool Equals(ValueList<T>? other) => other is not null && Items.SequenceEqual(other.Items);

        public override bool Equals(object? other) => Equals(other as ValueList<T>);

        public override int GetHashCode() => Items.Aggregate(17, (hash, item) => unchecked(hash * 31 + item!.GetHashCode()));
    }
}

namespace System.Runtime.CompilerServices
{
    /// <summary>Records need it, and the framework that compilers load generators with lacks it.</summary>
    internal static class IsExternalInit;
}
