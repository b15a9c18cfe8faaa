using Balance.Assets;
using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Asks for name, tag, text and emblem of a new club, and founds it.</summary>
public sealed class CreateClubPopup : BaseScreen<CreateClubPopup>
{
    private string _currentLogo = "";
    private ItemAmount _creationCost = ItemAmount.None;
    private ClubJoinScreenPresenter? _presenter;
    private bool _isBusy;

    [Authored] public required ClubField ClubName { get; init; }
    [Authored] public required ClubField ClubTag { get; init; }
    [Authored] public required ClubField ClubDescription { get; init; }
    [Authored] public required ClubEmblemView Emblem { get; init; }
    [Authored] public required ClubLogoSelectorView ClubLogoSelector { get; init; }
    [Authored] public required UiGroup Form { get; init; }
    [Authored] public required Button CloseButton { get; init; }
    [Authored] public required Button CreateButton { get; init; }
    [Authored] public required SceneObject Waiting { get; init; }
    [Authored] public required Label Holding { get; init; }

    /// <param name="presenter">Founds the club.</param>
    internal static async Task Open(ClubJoinScreenPresenter presenter)
    {
        Screen.Init(presenter);
        if (await Open() is not { } popup || Screens.CurrentScreen != popup) return;
        if (Input.PadInUse is null) popup.ClubName.Field.Use();
        else GameLoop.Current.Part<Interface>().Select(popup.CreateButton);
    }

    public override Task<bool> CanHide()
    {
        if (!ClubLogoSelector.IsOpen) return Task.FromResult(!_isBusy);
        ClubLogoSelector.OnCancelSelection();
        return Task.FromResult(false);
    }

    protected override void OnWake()
    {
        Emblem.Change.SetAction(() => ClubLogoSelector.Open(_currentLogo, OnLogoSelected));
        CreateButton.SetAction(() => Create().Forget());
        CloseButton.SetAction(() => Close().Forget());
    }

    protected override void OnEnable()
    {
        Screens.DataChanged += CheckCreationAvailable;
        CheckCreationAvailable();
    }

    protected override void OnDisable()
    {
        Screens.DataChanged -= CheckCreationAvailable;
        if (ClubLogoSelector.IsOpen) ClubLogoSelector.OnCancelSelection();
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

    /// <summary>Who holds a gamepad can hardly write: he gets a name that is free, most likely, and may change it.</summary>
    private void Suggest()
    {
        if (Services.Player.Context is not { } player) return;
        var number = 10 + Chance.Shared.Below(90);
        string[] names = [.. player.GameBalance.CampaignRaces.Select(static race => race.CampaignChapter.TitleId.Localize()).Distinct().Where(name => name.Length + 3 <= ClubName.Field.Limit)];
        ClubName.Set(names is [] ? $"{number}" : $"{names[Chance.Shared.Below(names.Length)]} {number}");
        ClubTag.Set($"QM{number}");
        ClubDescription.Set("lbl_clubs_about_idea".Localize());
    }

    private void OnLogoSelected(string logo)
    {
        _currentLogo = logo;
        Emblem.Emblem.SetIcon(logo);
    }

    private void SetEnabled(bool isEnabled)
    {
        _isBusy = !isEnabled;
        Form.IsInteractable = isEnabled;
        CreateButton.Object.SetActive(isEnabled);
        Waiting.SetActive(!isEnabled);
    }

    private void CheckCreationAvailable()
    {
        var holding = _creationCost.Item is { } item ? Services.Player.Inventory?.GetAmount(item) ?? 0 : 0;
        CreateButton.IsInteractable = _presenter is not null && holding >= _creationCost.Amount;
        CreateButton.EndIcon = _creationCost.Item?.Icon.Load<Sprite>();
        CreateButton.EndText = _creationCost.Amount > 0 ? Amounts.Write(_creationCost.Amount) : "";
        Holding.Text = _creationCost.Amount > 0 ? $"{"lbl_you_have".Localize()} {Amounts.Write(holding)}" : "";
    }

    private async Task Create()
    {
        if (_isBusy) return;
        SetEnabled(false);
        string? obstacle;
        try
        {
            obstacle = await _presenter!.CreateClubTask(ClubName.Field.Text, ClubTag.Field.Text, ClubDescription.Field.Text, _currentLogo);
        }
        finally
        {
            SetEnabled(true);
        }
        if (obstacle is null) return;
        if (obstacle == ClubJoinScreenPresenter.NameTaken) ClubName.Complain(obstacle);
        else if (obstacle == ClubJoinScreenPresenter.TagTaken) ClubTag.Complain(obstacle);
        else InfoPopup.Open(obstacle);
    }
}
