namespace Quillet.Game;

/// <summary>A gift beside the path. It opens when the levels up to it are won.</summary>
public sealed class ButterflyGiftBox : Button
{
    public const int LevelsPerBox = 3;

    private const float OpenTime = 0.7f;

    private readonly int garden, index;
    private readonly Panel picture = new();

    public ButterflyGiftBox(int garden, int index)
    {
        (this.garden, this.index) = (garden, index);
        (Name, Size) = ($"Gift {index + 1}", (110, 110));
        Add(picture);
        Refresh();
    }

    /// <summary>So many levels of the garden have to be won.</summary>
    public int RequiredLevelCount => LevelsPerBox * (index + 1);
    public bool IsEarned => Level.GetButterflyUnlockLevel(garden) >= RequiredLevelCount;
    public bool IsOpen => Level.GetButterflyClaimBox(garden) >= index;

    private static LevelData Level => Data.LevelData;

    /// <summary>Gives what is in it, once, and answers what that was.</summary>
    public Prize[] Claim()
    {
        if (IsOpen || !IsEarned) return [];
        var prizes = Data.ButterflyData.GetGift(garden, index) is { } gift
            ? Prize.CreateAll(gift.Coins, gift.Hint1Count, gift.Hint2Count, gift.Hint3Count,
                gift.Hint1SaleDuration, gift.Hint2SaleDuration, gift.Hint3SaleDuration)
            : [];
        Level.SetButterflyClaimBox(garden, index);
        if (prizes.Length > 0) Prize.Give(PropStatisticsData.RewardLocation.butterfly_box, prizes);
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        return prizes;
    }

    public IEnumerator<Wait> PlayOpenAni()
    {
        Sound.instance?.Play(Sound.Others.Butterfly_Map_Gift, 1);
        picture.PunchScale((0.35f, 0.35f), OpenTime, 4);
        Add(CellEffects.CreateSplash());
        yield return Wait.Seconds(OpenTime);
        Refresh();
    }

    private void Refresh() => (picture.Picture, picture.Size) = IsOpen ? ("journey/gift-open", (104, 113)) : ((Picture)"journey/gift", (104, 98));
}
