namespace Aws.SNS;

/// <summary>Desktops have no service of their own for this: the id of the device serves as its token.</summary>
public static class FCM
{
    public static void Register(Action<string?> callback)
    {
        FCMObject.GetInstance().SetCallBack(callback);
        FCMObject.Instance.TokenSuccessHandler(NativeHelper.GetDeviceId());
    }
}

/// <summary>Gets the answer of the system's notification service.</summary>
public sealed class FCMObject : MBSingleton<FCMObject>
{
    private Action<string?>? _callback;

    public void SetCallBack(Action<string?> callback) => _callback = callback;

    public void TokenSuccessHandler(string token)
    {
        Log.Info(this, "TokenSuccessHandler");
        _callback?.Invoke(token);
    }

    public void TokenFailureHandler(string error)
    {
        Log.Error(this, "TokenFailureHandler =", error);
        _callback?.Invoke(null);
    }
}
