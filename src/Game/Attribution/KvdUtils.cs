namespace Quillet.Game;

/// <summary>The log of <see cref="KVDSdk"/>, which can be switched off.</summary>
public static class KvdUtils
{
    private static readonly PerStage<bool> _isLog = new(static () => true);

    public static bool isLog { get => _isLog.Value; set => _isLog.Value = value; }

    public static void Log(string text)
    {
        if (isLog) Engine.Log.Info(text);
    }
}
