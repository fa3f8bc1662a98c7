/// <summary>The device has a token for notifications.</summary>
public sealed record DeviceTokenReceivedSignal(string DeviceToken);
