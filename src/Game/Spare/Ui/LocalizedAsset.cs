namespace Quillet.Game;

/// <summary>Logs an error if a scene has set no asset to be localised. Nothing else happens, since there is only one language.</summary>
public sealed class LocalizedAsset : Component
{
    public object? Asset;

    public static void CheckAsset(object? asset)
    {
        if (asset is null) KeelLog.Log.Error("LocalizedAsset target is null");
    }

    protected override void OnCreate() => CheckAsset(Asset);
}
