namespace Quillet.Game;

// Values that no feature sets or reads yet.
public sealed partial class ProcessData
{
    public bool ABBundleInitFinished;
    public string BuyiapCostMax = "";
}
