using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>Butterflies in a holiday's dress, with lives and levels of their own.</summary>
public sealed class HolidayMode : ButterflyMode
{
    public override bool BannerIsAvailable => Ads.IsHalloweenBannerAvailable();
    public override string Scene => SceneNames.Holiday;
    public override string? Map => SceneNames.HolidayMap;
    public override string ReportName => "Halloween";
    public override Func<Node>? MakeMap => null;
    public override string MapReportName => "Halloween_map";
    public override string GardenPlace => "-1";
    public override string? VideoName => "halloween";
    public override string? MapVideoName => "halloween_map_video";
    public override string StoreName => "Halloween";

    public override bool Knows(string level) => false;
    public override int LevelNumber => Data.BigActivitysdata.localHalloweenData.GetCurrentBQLevelNum();

    public override Music.Type? Music => Game.Music.Type.Holiday;
    public override bool VideoIsAvailable => Ads.HalloweenGameVideoIsAvailable();
    public override string LifeSpending => Const.Holiday_BuyLife;
    public override string MoveSpending => Const.Holiday_Rebirth;

    /// <summary>It has none yet.</summary>
    public override void Prepare(StateManager states) { }
    public override void ShowLandscape(BackgroundChanger changer) => changer.ShowNewestLand();
    public override void ShowVideo() => Ads.ShowHalloweenGameRewardVideo();
    public override void OnHintBought(int price) => Data.BigActivitysdata.localHalloweenData.spengCoin += price;
    public override void Leave(LevelMaster master) => master.Ask(master.butterflyExitGameDialog);

    public override GuideType WordLesson(BaseGame game) => GuideType.None;
    public override bool CanTeach(GuideType lesson, GuideType last, BaseGame game) => false;
}
