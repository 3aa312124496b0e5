namespace Quillet.Game;

/// <summary>A stone with an animal on it, which the player unlocks with stars from daily puzzles. It has a meaning and gives some advice.</summary>
public sealed record Stone(int Number, string Name, string Meaning, string Advice)
{
    // The total number of stars that the player needs for the first and for the second stone. The third needs 25 stars, and each further one 25 more.
    private const int StarsForFirst = 5, StarsForSecond = 15, StarsPerStone = 25;

    public static IReadOnlyList<Stone> All { get; } =
    [
        new(0, "Deer", "peace", "Move gently into new areas."),
        new(1, "Fox", "cleverness", "Things change, and magic is about to happen."),
        new(2, "Bear", "strength", "New strengths are awakening in you."),
        new(3, "Coyote", "humor", "Trust that all goes to plan."),
        new(4, "Eagle", "abundance", "Trust what you are becoming."),
        new(5, "Lizard", "caution", "Don't be afraid to forget about your problems."),
        new(6, "Owl", "insight", "Keep your senses open, and follow your dreams."),
        new(7, "Beaver", "ambitious", "Move toward your dreams."),
        new(8, "Wolf", "perseverance", "Trust in yourself to find your path."),
        new(9, "Cougar", "leadership", "Take charge and be decisive."),
        new(10, "Rabbit", "alertness", "The answer comes before the next full moon."),
        new(11, "Elk", "stamina", "Do not give up."),
        new(12, "Squirrel", "trust", "Prepare for the future, but don't get lost in the preparations."),
        new(13, "Horse", "independence", "New journeys are ahead."),
        new(14, "Otter", "efficiency", "Use what you know in a new way."),
        new(15, "Spider", "creativity", "Create something new."),
        new(16, "Buffalo", "abundance", "Abundance awaits if you act with respect and honor."),
        new(17, "Frog", "cleansing", "A new start is near."),
        new(18, "Raven", "mischievous", "Things are changing around you."),
        new(19, "Hawk", "vision", "Be patient and observe."),
        new(20, "Moose", "self-esteem", "Something rare is waking up in you."),
        new(21, "Dolphin", "harmony", "A good talk opens many doors."),
        new(22, "Crane", "solitude", "What you give comes back to you."),
        new(23, "Dragonfly", "illusion", "A quiet path lies ahead."),
        new(24, "Orca", "orca", "Follow what your heart knows."),
        new(25, "Ram", "faith", "Take advantage of small chances."),
        new(26, "Snake", "rebirth", "Face fears and don't resist change."),
        new(27, "Thunderbird", "healing", "Thunderbird is the caller of rain."),
        new(28, "Turtle", "protection", "Slow down and pace yourself."),
        new(29, "Shark", "survivor", "Love your freedom, and welcome a challenge."),
    ];

    public Picture Picture => $"stone/stone_{Number}";

    /// <summary>Returns how many stars the player needs to unlock this many stones.</summary>
    public static int GetRequiredStars(int stones) => stones switch
    {
        <= 0 => 0,
        1 => StarsForFirst,
        2 => StarsForSecond,
        _ => (stones - 2) * StarsPerStone,
    };

    public static int CountUnlocked(int stars)
    {
        if (stars < StarsForFirst) return 0;
        if (stars < StarsForSecond) return 1;
        return Math.Min(All.Count, 2 + stars / StarsPerStone);
    }
}
