namespace Quillet.Game;

/// <summary>What begins anew with each start.</summary>
public static class LoginPerTime
{
    public static void Init() { }
}
