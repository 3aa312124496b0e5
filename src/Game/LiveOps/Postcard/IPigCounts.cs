namespace Quillet.Game.Postcards;

/// <summary>
/// The stored numbers of pigs in the postcard event. Some pigs are on the board when a level begins. The others, called extra pigs, appear while the
/// player finds words.
/// </summary>
public interface IPigCounts
{
    /// <summary>The number of caught pigs in the progress bar.</summary>
    int PigsInBar { get; set; }

    /// <summary>How many caught pigs fill the progress bar.</summary>
    int BarSize { get; set; }

    /// <summary>How many pigs were in the progress bar when the level began. Set to 0 when the bar becomes full.</summary>
    int PigsInBarAtStart { get; set; }

    /// <summary>The index of the level that the player has started last.</summary>
    int StartedLevel { get; set; }

    /// <summary>The number of extra pigs that was chosen at random for the level.</summary>
    int DrawnExtraPigs { get; set; }

    /// <summary>How many extra pigs have already appeared in the level.</summary>
    int ShownExtraPigs { get; set; }

    /// <summary>How many extra pigs can still appear in the level.</summary>
    int RemainingExtraPigs { get; set; }

    /// <summary>How many extra pigs didn't appear in the previous level, because the level ended before. They are added to this level.</summary>
    int LeftOverExtraPigs { get; set; }
}
