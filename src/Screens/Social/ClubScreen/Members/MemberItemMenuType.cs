namespace QVX.UI;

/// <summary>What a member's menu offers.</summary>
public enum MemberItemMenuType
{
    DisbandClub = 0,
    LeaveClub = 1,
    DeleteFromClub = 2,
}
