namespace Quillet.Game;

/// <summary>Where the server keeps the configuration of each segment.</summary>
public sealed class NetSuperData
{
    public NetConfigData? data;
}

public sealed class NetConfigData
{
    /// <summary>The shop that the player was given.</summary>
    public string groupId = "";
    public NetBusinessLevel[] records = [];

    public void DESEncryptBusiness()
    {
        foreach (var record in records) record.DESEncryptProperty();
    }
}

/// <summary>A segment's name and the address of its configuration, both enciphered until they were read.</summary>
public sealed class NetBusinessLevel
{
    public string initUrl = "";
    public string userLevel = "";

    public void DESEncryptProperty() => (initUrl, userLevel) = (DESEncrypt.DesDecryptECB(initUrl), DESEncrypt.DesDecryptECB(userLevel));
}
