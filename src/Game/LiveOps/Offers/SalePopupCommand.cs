namespace Quillet.Game;

/// <summary>Shows the present sale when it is due.</summary>
public sealed class SalePopupCommand : ICommand
{
    public object? Data { get; set; }

    public static bool IsShowPromoteDlg() => false;

    public void Execute() { }
}
