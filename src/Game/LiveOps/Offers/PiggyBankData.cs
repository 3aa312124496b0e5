namespace Quillet.Game;

/// <summary>The coins that wait in the piggy bank.</summary>
public sealed class PiggyBankData : IData
{
    public void Initilize() { }
}
