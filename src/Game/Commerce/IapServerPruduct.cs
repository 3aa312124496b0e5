namespace Quillet.Game;

/// <summary>A product as the server describes it.</summary>
public sealed class IapServerPruduct
{
    public string id = "";
}
