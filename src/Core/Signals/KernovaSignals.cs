namespace Kernova.Signals;

public enum InternetErrorCode
{
    NotReachable,
    ConnectionError,
    ResponceNotValid,
    NoError,
}

/// <summary>An internet check found the system online.</summary>
public sealed record InternetAvailableSignal;

/// <summary>An internet check found the system offline.</summary>
public sealed record InternetNotAvailableSignal(InternetErrorCode Reason);

/// <summary>A command cannot go on without a connection. <paramref name="OnRetry"/> checks again and resumes it.</summary>
/// <param name="Sender">The class of the command.</param>
public sealed record NoInternetSignal(Type Sender, InternetErrorCode ErrorCode, Action OnRetry);

/// <summary>The first reliable server time.</summary>
public sealed record ReceivedReliableDateSignal(DateTime NetworkTime);

public sealed record UserIdUpdatedSignal(string UserId);

public sealed record UserEmailUpdatedSignal(string UserEmail);
