namespace Quillet.Game;

/// <summary>Tells when a scene names nothing to be shown in the player's language. There is one language so far.</summary>
public sealed class LocalizedAsset : Component
{
    public object? localizeTarget;

    public static void LocalizeAsset(object? target)
    {
        if (target is null) KeelLog.Log.Error("LocalizedAsset target is null");
    }

    public void LocalizeAsset() => LocalizeAsset(localizeTarget);

    protected override void OnCreate() => LocalizeAsset();
}
