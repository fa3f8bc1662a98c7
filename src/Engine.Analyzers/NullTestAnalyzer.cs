/*
 * Reports a compile error where a value that may have been destroyed is tested against null
 * directly. For each operation that can hide such a test, Check asks FindTested for the tested
 * value, strips conversions, and reports it only if its type is mortal and MayBeOld says that it
 * was stored rather than freshly fetched. The work is done by static methods without shared state,
 * which concurrent execution needs.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace Engine.Analyzers;

/// <summary>
/// A scene object or component that was destroyed is still there for C#: a plain null test takes it for living. Values that
/// may have been kept since then (fields, properties, parameters, items) need <c>Alive()</c> before such a test. Fresh results
/// of look-ups are fine, and so are members marked <c>[AlwaysAlive]</c>.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class NullTestAnalyzer : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor Rule = new(
        "ENGINE001", "Null test on something that can be destroyed",
        "'{0}' may have been destroyed: write {0}.Alive() or {0}.IsAlive()", "Engine", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => [Rule];

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterCompilationStartAction(static start =>
        {
            // Where the compilation doesn't know Engine.IMortal nothing is registered, and the
            // rule stays silent. Looking the symbol up once per compilation spares each operation
            // the search.
            if (start.Compilation.GetTypeByMetadataName("Engine.IMortal") is { } mortal)
            {
                start.RegisterOperationAction(c => Check(c, mortal), OperationKind.Binary, OperationKind.IsPattern,
                    OperationKind.Coalesce, OperationKind.CoalesceAssignment, OperationKind.ConditionalAccess);
            }
        });
    }

    private static void Check(OperationAnalysisContext context, INamedTypeSymbol mortal)
    {
        if (FindTested(context.Operation) is not { } tested)
            return;
        // Comparing with null can wrap the value in conversions, for example to object. They would
        // hide both its declared type and the field or property that it comes from.
        while (tested is IConversionOperation conversion)
            tested = conversion.Operand;
        if (tested.Type is { } type && IsMortal(type, mortal) && MayBeOld(tested))
            context.ReportDiagnostic(Diagnostic.Create(Rule, tested.Syntax.GetLocation(), tested.Syntax.ToString()));
    }

    /// <summary>What the operation compares with null.</summary>
    private static IOperation? FindTested(IOperation operation) => operation switch
    {
        IBinaryOperation { OperatorKind: BinaryOperatorKind.Equals or BinaryOperatorKind.NotEquals } b =>
            IsNull(b.RightOperand) ? b.LeftOperand : IsNull(b.LeftOperand) ? b.RightOperand : null,
        IIsPatternOperation p when IsNullTest(p.Pattern) => p.Value,
        ICoalesceOperation c => c.Value,
        ICoalesceAssignmentOperation c => c.Target,
        IConditionalAccessOperation c => c.Operation,
        _ => null,
    };

    /// <summary>
    /// Goes by the constant value, so a constant that holds null counts like the literal.
    /// </summary>
    private static bool IsNull(IOperation operation) => operation.ConstantValue is { HasValue: true, Value: null };

    /// <summary>
    /// Accepts "is null", "is not null" and "is { }". A pattern with property checks or a narrower
    /// type asks more than whether the value is null, so it isn't reported.
    /// </summary>
    private static bool IsNullTest(IPatternOperation pattern) => pattern switch
    {
        INegatedPatternOperation not => IsNullTest(not.Pattern),
        IConstantPatternOperation constant => IsNull(constant.Value),
        IRecursivePatternOperation all => all.PropertySubpatterns.IsEmpty && all.DeconstructionSubpatterns.IsEmpty
            && SymbolEqualityComparer.Default.Equals(all.MatchedType, all.InputType),
        _ => false,
    };

    /// <summary>
    /// A type parameter is judged by its constraints, recursively: with "where T : U" and U
    /// constrained to a mortal type, T counts as mortal too.
    /// </summary>
    private static bool IsMortal(ITypeSymbol type, INamedTypeSymbol mortal) =>
        SymbolEqualityComparer.Default.Equals(type, mortal)
        || type.AllInterfaces.Contains(mortal, SymbolEqualityComparer.Default)
        || (type is ITypeParameterSymbol parameter && parameter.ConstraintTypes.Any(c => IsMortal(c, mortal)));

    /// <summary>
    /// Locals and method results fall to the last arm and pass, so "var x = Find(); if (x == null)"
    /// is not reported, while the same test on a field is.
    /// </summary>
    private static bool MayBeOld(IOperation operation) => operation switch
    {
        IFieldReferenceOperation field => !IsAlwaysAlive(field.Field),
        IPropertyReferenceOperation property => !IsAlwaysAlive(property.Property),
        // A question mark says that the caller may give nothing, which is a plain null.
        IParameterReferenceOperation parameter => parameter.Parameter.NullableAnnotation != NullableAnnotation.Annotated,
        IArrayElementReferenceOperation => true,
        _ => false,
    };

    /// <summary>
    /// Compares the attribute's short name only, so its namespace plays no part.
    /// </summary>
    private static bool IsAlwaysAlive(ISymbol member) =>
        member.GetAttributes().Any(static a => a.AttributeClass?.Name == "AlwaysAliveAttribute");
}
