namespace Mirel.Economy;

/// <summary>For what the player pays, or would pay if the purse did: from the general to the particular. Reports have it.</summary>
public sealed record PaymentSource(string Source, string? SubSource = null, string? Subject = null, string? SubSubject = null);
