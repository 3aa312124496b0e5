namespace Quillet.Game;

/// <summary>Which reports were sent that are sent once only.</summary>
public sealed class ReportData : IData
{
    public void Initilize() { }
}
