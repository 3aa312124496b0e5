using System.Runtime.InteropServices;

namespace Quillet.Game;

public static partial class XUtils
{
    /// <summary>
    /// Opens the player's mail program with a message to the support team. The message contains facts about the game and the computer.
    /// </summary>
    public static void SendEmail() => SendEmail("");

    /// <param name="transferCode">The code for moving to another edition of the game; empty if the player has none.</param>
    public static void SendEmail(string transferCode)
    {
        var transferCodeLine = transferCode == "" ? "" : "\nCode:" + transferCode;
        var system = RuntimeInformation.OSDescription;
        var slash = system.IndexOf('/');
        if (slash > 0) system = system[..slash];
        var body = $"""







            ***Please don't delete the information below.***
            -----------------------------------------------
            UserId：{PlatformUtil.GetDeviceId()}
            Device：{RuntimeInformation.OSArchitecture}
            ADId:{PlatformUtil.GetAdId()}{transferCodeLine}
            OS：{system}
            Version：{PlatformUtil.GetVersionName()}
            Language：{Stage.PlayerCulture.EnglishName} / {PlatformUtil.GetNativeCountry()}
            -----------------------------------------------
            ***Please don't delete the information above.***
            """;
        PlatformUtil.SendEmail("", body, Const.APP_EMAIL);
    }
}
