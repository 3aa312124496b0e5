namespace Quillet.Game;

/// <summary>Logs an error if a scene has set no asset to be localised. Nothing else happens, since there is only one language.</summary>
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
