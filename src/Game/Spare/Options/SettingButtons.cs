namespace Quillet.Game;

/// <summary>A gear that unfolds a row of buttons, and folds it again.</summary>
public sealed class ButtonSetting : Component
{
    /// <summary>The one that shows; the other is for telephones of another make.</summary>
    public required Node settingAndroid { get; init; }
    public Node? settingIOS { get; init; }
    public Node[] androidObjs { get; init; } = [];
    public Node[] iosObjs { get; init; } = [];

    /// <summary>That of the gear. Its flag "IsPlay" says whether the row is there.</summary>
    public Animator? animator { get; private set; }

    public void OnClick()
    {
        if (animator is null) return;
        var shows = !animator["IsPlay"];
        SetObjectsActive(androidObjs, shows);
        animator["IsPlay"] = shows;
    }

    public static void SetObjectsActive(Node[] objects, bool active)
    {
        foreach (var one in objects) one.Active = active;
    }

    protected override void OnStart()
    {
        settingIOS?.Active = false;
        settingAndroid.Active = true;
        animator = settingAndroid.Get<Animator>();
    }
}

/// <summary>Leads to another scene.</summary>
public sealed class ButtonPlay : MyButton
{
    public string gotoScene { get; init; } = SceneNames.Login;
    /// <summary>Whether it leads there through the dark, where somebody sees to that.</summary>
    public bool useScreenFader { get; init; }

    public override void OnButtonClick()
    {
        base.OnButtonClick();
        if (useScreenFader && ScreenFader.instance is { } fader) fader.GotoScene(gotoScene);
        else AppFacade.Instance.GetSceneLoadManager.LoadScene(gotoScene);
    }
}

/// <summary>Marks the button that asks for a rating.</summary>
public sealed class ButtonRate : MyButton;

/// <summary>Marks the row of buttons that belong to the settings.</summary>
public sealed class SettingButtons : Component;
