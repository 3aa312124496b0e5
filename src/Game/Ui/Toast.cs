namespace Quillet.Game;

/// <summary>Short messages over the scene.</summary>
public sealed class Toast : Component
{
    /// <summary>None where no messages can be shown.</summary>
    public static Toast? instance => null;

    public void ShowMessage(string msg) => KeelLog.Log.Info($"Toast({msg})");
}
