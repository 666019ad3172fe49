namespace Client;

// What another edition paints differently in the windows of bounties.
public class UIXuanShang_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIMeiRiRenWu_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
