using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// The name of a level in a group, such as "b2-4". It consists of a letter for the mode, the number of the group, and the level's number in the group.
/// </summary>
internal static class LevelName
{
    /// <summary>Returns the numbers in the name as indices from 0; null if there is no such level.</summary>
    /// <param name="prefix">The letter with which the name must begin.</param>
    public static (int Group, int Level)? Parse(string name, char prefix, int groupCount, int levelsPerGroup)
    {
        if (name.Split('-') is not [var groupPart, { Length: 1 } levelPart] || !groupPart.StartsWith(prefix)) return null;
        if (!int.TryParse(groupPart[1..], NumberStyles.None, CultureInfo.InvariantCulture, out var group)) return null;
        var level = levelPart[0] - '0';
        var exists = group >= 1 && group <= groupCount && level >= 1 && level <= levelsPerGroup;
        return exists ? (group - 1, level - 1) : null;
    }
}
