using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A mark for each page of a list, of which the present one is lit.</summary>
public sealed class UISnapListPaginator : UiComponent
{
    private readonly UIPool<Toggle> _toggles = new();
    private int _pagesCount;

    /// <summary>The mark of the first page; the others are copies.</summary>
    [Authored] public required Toggle ToggleInstance { get; set; }

    public void Init(int pagesCount)
    {
        _pagesCount = pagesCount;
        Object.SetActive(pagesCount > 0);
        _toggles.Rebuild(Enumerable.Range(0, pagesCount), ToggleInstance);
    }

    /// <summary>A list pulled past its end still shows its last page.</summary>
    public void SetPage(int pageIndex)
    {
        if (_pagesCount > 0) _toggles[Math.Clamp(pageIndex, 0, _pagesCount - 1)].IsOn = true;
    }
}
