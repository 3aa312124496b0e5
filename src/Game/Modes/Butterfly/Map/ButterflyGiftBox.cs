using Quillet.Service;

namespace Quillet.Game;

/// <summary>A gift box on the map of a garden. The player can open it after winning all levels before it.</summary>
public sealed class ButterflyGiftBox : Button
{
    public const int LevelsPerBox = 3;

    private const float OpenDuration = 0.7f;

    private readonly int garden, index;
    private readonly Panel picture = new();

    public ButterflyGiftBox(int garden, int index)
    {
        this.garden = garden;
        this.index = index;
        Name = $"Gift {index + 1}";
        Size = (110, 110);
        Add(picture);
        Refresh();
    }

    /// <summary>How many levels of the garden must be won to open the box.</summary>
    public int RequiredLevelCount => LevelsPerBox * (index + 1);

    public bool IsEarned => Level.GetButterflyUnlockLevel(garden) >= RequiredLevelCount;
    public bool IsOpen => Level.GetButterflyClaimBox(garden) >= index;

    private static LevelData Level => Data.LevelData;

    /// <summary>Opens the box and gives the player its contents. Returns nothing if the box is already open or not earned yet.</summary>
    public Prize[] Claim()
    {
        if (IsOpen || !IsEarned) return [];
        var prizes = Data.ButterflyData.GetGift(garden, index) is { } gift ? CreatePrizes(gift) : [];
        Level.SetButterflyClaimBox(garden, index);
        if (prizes.Length > 0) Prize.Give(PropStatisticsData.RewardLocation.butterfly_box, prizes);
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        return prizes;
    }

    public IEnumerator<Wait> PlayOpenAni()
    {
        Sound.Instance?.Play(Sound.Others.Butterfly_Map_Gift, 1);
        picture.PunchScale((0.35f, 0.35f), OpenDuration, 4);
        Add(CellEffects.CreateSplash());
        yield return Wait.Seconds(OpenDuration);
        Refresh();
    }

    private static Prize[] CreatePrizes(ButterFlyGiftItem gift) => Prize.CreateAll(
        gift.Coins, gift.Hint1Count, gift.Hint2Count, gift.Hint3Count, gift.Hint1SaleDuration, gift.Hint2SaleDuration, gift.Hint3SaleDuration);

    private void Refresh()
    {
        picture.Picture = IsOpen ? "journey/gift-open" : "journey/gift";
        picture.Size = IsOpen ? (104, 113) : (104, 98);
    }
}
