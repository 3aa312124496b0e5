namespace Quillet.Game;

/// <summary>Which bundles a version of the content has.</summary>
public sealed class AssetBundleInfo
{
    public int version;
    public Dictionary<string, AssetBundleProp> metaData = [];
}

/// <summary>Two bundles with the same hash are the same.</summary>
public sealed class AssetBundleProp
{
    public string hashCode = "";
}
