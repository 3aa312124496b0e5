namespace Quillet.Service.Endpoints;

/// <summary>
/// Draws the computer players of a tournament's room, and how many stars they have won by now. The room determines the random seed, so a new object
/// always draws the same players.
/// </summary>
internal sealed class ComputerPlayerDraw(TournamentPlan plan, Tournament tournament, int room, DateTime now)
{
    private const int AvatarCount = 50, MaxLevelsInARow = 8;
    private static readonly TimeSpan MaxHeadStart = TimeSpan.FromHours(12), LevelDuration = TimeSpan.FromMinutes(2);

    private readonly Random random = new(unchecked(tournament.Id * 100_003 + room));

    /// <param name="roomOpened">When the first player joined. Computer players seem to have joined up to half a day earlier.</param>
    /// <param name="takenNames">The names of the real players in the room.</param>
    public IEnumerable<RoomMember> DrawPlayers(int count, DateTime roomOpened, string[] takenNames)
    {
        var names = plan.Names.ToArray();
        var levelCounts = plan.LevelCounts.ToArray();
        var firstAvatar = random.Next(AvatarCount);
        random.Shuffle(names);
        random.Shuffle(levelCounts);
        for (var i = 0; i < count; i++)
        {
            var joined = roomOpened - MaxHeadStart * random.NextDouble();
            var starsOfFirstLevel = DrawStars();
            var laterStars = DrawStarsWonSince(joined, levelCounts[i % levelCounts.Length]);
            // If a real player already has the name, the computer player gets one from the end of the list.
            var name = takenNames.Contains(names[i]) ? names[^(i + 1)] : names[i];
            yield return new(name, (firstAvatar + i) % AvatarCount, starsOfFirstLevel + laterStars, joined, joined);
        }
    }

    /// <summary>
    /// Draws the random times at which a computer player wins levels. Returns how many stars the computer player has won since joining the
    /// tournament.
    /// </summary>
    private int DrawStarsWonSince(DateTime joined, int levelCount)
    {
        var stars = 0;
        var levelsLeft = levelCount;
        while (levelsLeft > 0)
        {
            var time = tournament.Begin + (tournament.End - tournament.Begin) * random.NextDouble();
            var levelsInARow = Math.Min(levelsLeft, random.Next(1, MaxLevelsInARow + 1));
            levelsLeft -= levelsInARow;
            for (var level = 0; level < levelsInARow; level++, time += LevelDuration)
            {
                // Draw the stars even if the level isn't won yet. Otherwise, the random numbers for all later levels would change over time.
                var levelStars = DrawStars();
                if (time > joined && time <= now && time < tournament.End) stars += levelStars;
            }
        }
        return stars;
    }

    /// <summary>Returns a random number of stars for a won level.</summary>
    private int DrawStars() => random.Next(plan.MinStarsPerLevel, plan.MaxStarsPerLevel + 1);
}
