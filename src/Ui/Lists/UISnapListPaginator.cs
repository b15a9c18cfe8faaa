using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Page indicators of a list, with the current page highlighted.</summary>
public sealed class UISnapListPaginator : UiComponent
{
    private readonly UIPool<Toggle> _toggles = new();
    private int _pagesCount;

    /// <summary>The indicator of the first page, which is copied for the others.</summary>
    [Authored] public required Toggle ToggleInstance { get; set; }

    public void Init(int pagesCount)
    {
        _pagesCount = pagesCount;
        Object.SetActive(pagesCount > 0);
        _toggles.Rebuild(Enumerable.Range(0, pagesCount), ToggleInstance);
    }

    /// <summary>Selects a page. The index may be out of range while the list is pulled past its end.</summary>
    public void SetPage(int pageIndex)
    {
        if (_pagesCount > 0) _toggles[Math.Clamp(pageIndex, 0, _pagesCount - 1)].IsOn = true;
    }
}
