namespace Kernova.Configs;

public interface IConfig
{
    /// <summary>The path that the record was loaded from, such as "rules/bank".</summary>
    string? Self { get; set; }
}
