using System.Globalization;

namespace Quillet.Service;

/// <summary>How far a game is: by the level, on the same level by the points, and at the same place by when something was given to it last.</summary>
/// <param name="Gift">In seconds since 1970; 0 where nobody knows.</param>
public readonly record struct Progress(int Level, int Score, long Gift) : IComparable<Progress>
{
    /// <summary>What <see cref="ToString"/> wrote. Games of before wrote no gift.</summary>
    public static Progress Parse(string? text)
    {
        var numbers = Array.ConvertAll($"{text} 0 0 0".Split(' ', StringSplitOptions.RemoveEmptyEntries),
            static part => long.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : 0);
        return new((int)numbers[0], (int)numbers[1], numbers[2]);
    }

    public int CompareTo(Progress other) => (Level, Score, Gift).CompareTo((other.Level, other.Score, other.Gift));

    public override string ToString() => $"{Level} {Score} {Gift}";
}
