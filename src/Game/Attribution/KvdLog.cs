namespace Quillet.Game;

/// <summary>The log of <see cref="KVDSdk"/>, which can be switched off.</summary>
public static class KvdLog
{
    private static readonly PerStage<bool> IsEnabledPerStage = new(static () => true);

    public static bool IsEnabled { get => IsEnabledPerStage.Value; set => IsEnabledPerStage.Value = value; }

    public static void Write(string text)
    {
        if (IsEnabled) Engine.Log.Info(text);
    }
}
