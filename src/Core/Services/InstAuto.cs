namespace Kernova.Utils;

/// <summary>As <see cref="Inst{T}"/>, but the first read creates the service when the container did not.</summary>
public abstract class InstAuto<T> where T : InstAuto<T>, new()
{
    private static T? _instance;

    protected InstAuto() => _instance = (T)this;

    public static T Instance
    {
        get
        {
            if (_instance is null)
            {
                EngineLog.Warning($"Instance of {typeof(T).FullName} was not injected and created runtime");
                _instance = new T();
            }
            return _instance;
        }
        set => _instance = value;
    }
}
