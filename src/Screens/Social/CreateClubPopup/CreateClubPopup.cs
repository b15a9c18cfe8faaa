using Balance.Assets;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks for the name, tag, description and emblem of a new club, and founds it.</summary>
public sealed class CreateClubPopup : BaseScreen<CreateClubPopup>
{
    private string _currentLogo = "";
    private ItemAmount _creationCost = ItemAmount.None;
    private ClubJoinScreenPresenter? _presenter;
    private bool _isBusy;

    private readonly ClubEmblemView _emblem = new();
    private readonly ClubLogoSelectorView _emblems = new();
    private readonly SceneObject _waiting = new("waiting", active: false) { Place.At(10, 8, 400, 88, Align.TopRight), new LoadingIndicator() };
    private readonly Label _holding = new() { Role = Style.Body, Color = Style.SecondText };

    public ClubField ClubName { get; } = new();
    public ClubField ClubTag { get; } = new();
    public ClubField ClubDescription { get; } = new();
    public UiGroup Form { get; } = new();
    public Button CreateButton { get; } = new() { Role = Style.Primary, RestsAtFirst = true };

    /// <param name="presenter">Founds the club.</param>
    internal static async Task Open(ClubJoinScreenPresenter presenter)
    {
        Screen.Init(presenter);
        if (await Open() is not { } popup || Screens.CurrentScreen != popup) return;
        if (Input.PadInUse is null) popup.ClubName.Field.Focus();
        else UserInterface.Current.Select(popup.CreateButton);
    }

    public override Task<bool> CanHide()
    {
        if (!_emblems.IsOpen) return Task.FromResult(!_isBusy);
        _emblems.OnCancelSelection();
        return Task.FromResult(false);
    }

    protected override void OnEnable()
    {
        Screens.DataChanged += CheckCreationAvailable;
        CheckCreationAvailable();
    }

    protected override void OnDisable()
    {
        Screens.DataChanged -= CheckCreationAvailable;
        if (_emblems.IsOpen) _emblems.OnCancelSelection();
    }

    private void Init(ClubJoinScreenPresenter presenter)
    {
        _presenter = presenter;
        _creationCost = ClubJoinScreenPresenter.CreationCost;
        ClearEditableFields();
        OnLogoSelected(ClubJoinScreenPresenter.DefaultClubLogo);
        SetEnabled(true);
    }

    private void ClearEditableFields()
    {
        foreach (var field in (ReadOnlySpan<ClubField>)[ClubName, ClubTag, ClubDescription]) field.Set("");
        if (Input.PadInUse is not null) Suggest();
    }

    /// <summary>Suggests texts to players with a gamepad, who can hardly type. The name is most likely free, and can be changed.</summary>
    private void Suggest()
    {
        if (Services.User.GameContext is not { } player) return;
        var number = 10 + VisualRandom.Shared.Below(90);
        string[] names = [.. player.GameBalance.CampaignRaces.Select(static race => race.CampaignChapter.TitleId.Localize()).Distinct().Where(name => name.Length + 3 <= ClubName.Field.Limit)];
        ClubName.Set(names is [] ? $"{number}" : $"{names[VisualRandom.Shared.Below(names.Length)]} {number}");
        ClubTag.Set($"QM{number}");
        ClubDescription.Set("lbl_clubs_about_idea".Localize());
    }

    private void OnLogoSelected(string logo)
    {
        _currentLogo = logo;
        _emblem.Emblem.SetIcon(logo);
    }

    private void SetEnabled(bool isEnabled)
    {
        _isBusy = !isEnabled;
        Form.IsInteractable = isEnabled;
        CreateButton.Object.SetActive(isEnabled);
        _waiting.SetActive(!isEnabled);
    }

    private void CheckCreationAvailable()
    {
        var holding = _creationCost.Item is { } item ? Services.User.Inventory?.GetAmount(item) ?? 0 : 0;
        CreateButton.IsInteractable = _presenter is not null && holding >= _creationCost.Amount;
        CreateButton.EndIcon = _creationCost.Item?.Icon.Load<Sprite>();
        CreateButton.EndText = _creationCost.Amount > 0 ? Amounts.Format(_creationCost.Amount) : "";
        _holding.Text = _creationCost.Amount > 0 ? $"{"lbl_you_have".Localize()} {Amounts.Format(holding)}" : "";
    }

    private async Task Create()
    {
        if (_isBusy) return;
        SetEnabled(false);
        string? error;
        try
        {
            error = await _presenter!.CreateClubTask(ClubName.Field.Text, ClubTag.Field.Text, ClubDescription.Field.Text, _currentLogo);
        }
        finally
        {
            SetEnabled(true);
        }
        if (error is null) return;
        if (error == ClubJoinScreenPresenter.NameTaken) ClubName.ShowError(error);
        else if (error == ClubJoinScreenPresenter.TagTaken) ClubTag.ShowError(error);
        else InfoPopup.Open(error);
    }

    [Address("Screens/CreateClubPopup")]
    private static SceneObject Template() => new CreateClubPopup { Options = { OpenAsPopup = true } }.Build();

    private SceneObject Build()
    {
        var form = new SceneObject("form")
        {
            Form, new Column { Stretches = true, Spacing = 24 }, PopupFrame.Head("lbl_clubs_new", () => Close().Forget()),
            new SceneObject("club")
            {
                Place.Size(height: 324), _emblem.Build(() => _emblems.Open(_currentLogo, OnLogoSelected)),
                ClubName.Build(Place.At(300, 0, 396, 98), "lbl_clubs_name", limit: 20), ClubTag.Build(Place.At(720, 0, 184, 98), "lbl_clubs_tag", limit: 5, content: FieldContent.Code),
                ClubDescription.Build(Place.At(300, 124, 604, 200), "lbl_clubs_about", limit: 120, "lbl_clubs_about_hint", hasManyLines: true),
            },
            new SceneObject("found")
            {
                Place.Size(height: 96), new SceneObject("holding") { Place.At(0, 8, 460, 88), _holding }, _waiting,
                new SceneObject("create") { Place.At(10, 8, 400, 88, Align.TopRight), CreateButton.AddClick(() => Create().Forget()), new Localized("lbl_clubs_create_btn") },
            },
        };
        return PopupFrame.Build(new("CreateClub") { this }, 1000, form, _emblems.Build(form));
    }
}
