namespace Quillet.Game;

/// <summary>The log of <see cref="KVDSdk"/>, which can be switched off.</summary>
public static class KvdLog
{
    private static readonly PerStage<bool> _isLog = new(static () => true);

    public static bool IsEnabled { get => _isLog.Value; set => _isLog.Value = value; }

    public static void Write(string text)
    {
        if (IsEnabled) Engine.Log.Info(text);
    }
}
