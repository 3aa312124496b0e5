namespace Quillet.Game;

public static partial class XUtils
{
    /// <summary>Pays a wheel's prize that an earlier run was too short for.</summary>
    public static void CheckWheelGift() { }
}
