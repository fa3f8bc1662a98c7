namespace UI;

public sealed class PurchaseNotice : IPurchaseNotice
{
    public void Show(List<TokenReward> items) =>
        InterfaceController.Instance.ShowWindow(Setup.Receive.PurchasedItemList.Create(items, static () => { }));
}
