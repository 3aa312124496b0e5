/*
 * Builds the form fields for requesting five configurations, each with its own version number.
 * Three forms are just what CreateForm returns for that version, while the push and economic forms
 * also carry a groupid.
 */
namespace Quillet.Game;

// Forms for configurations that the game doesn't request in this way.
public static partial class WWWFormUtils
{
    public const int IapVersion = 10;
    public const int ActivityVersion = 11;
    public const int EconomicVersion = 2;
    public const int PushAppVersion = 1;
    public const int TileOpenConfigVersion = 15001;

    public static IReadOnlyList<(string Name, string Value)> GetActivityForm() => CreateForm(ActivityVersion);
    public static IReadOnlyList<(string Name, string Value)> GetIapForm() => CreateForm(IapVersion);
    public static IReadOnlyList<(string Name, string Value)> GetTileOpenForm() => CreateForm(TileOpenConfigVersion);

    /// <summary>
    /// Lists its fields itself instead of calling CreateForm, with the group fixed at 1.
    /// </summary>
    public static IReadOnlyList<(string Name, string Value)> GetPushAppForm() =>
        [AppField, ("groupid", "1"), PlatformField, CreateVersionField(PushAppVersion)];

    /// <summary>
    /// The group follows the common fields, so group 3 adds groupid "3" at the end.
    /// </summary>
    public static IReadOnlyList<(string Name, string Value)> GetEcnomicForm(int group) => [.. CreateForm(EconomicVersion), ("groupid", $"{group}")];
}
