package client.shell;

import android.Manifest;
import android.app.Activity;
import android.app.AlertDialog;
import android.content.Intent;
import android.content.pm.PackageManager;
import android.net.Uri;
import android.os.Build;
import android.provider.Settings;
import java.util.ArrayList;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;
import java.util.function.Consumer;

/** Asks for what the user has not yet allowed, one thing at a time. */
class Permissions {
  static final String[] NOTHING = {};
  static final String[] SEE = {Manifest.permission.CAMERA};
  static final String[] SAVE = Build.VERSION.SDK_INT < 29
    ? new String[] {Manifest.permission.WRITE_EXTERNAL_STORAGE}
    : NOTHING;
  static final String[] PRINT = Build.VERSION.SDK_INT < 31
    ? new String[] {Manifest.permission.ACCESS_FINE_LOCATION}
    : new String[] {Manifest.permission.BLUETOOTH_SCAN, Manifest.permission.BLUETOOTH_CONNECT};

  private final Activity window;
  /** Who waits for which permissions; the user is asked for the first ones now. */
  private final Map<String[], List<Consumer<Boolean>>> undecided = new LinkedHashMap<>();

  Permissions(Activity window) {
    this.window = window;
  }

  /** Tells whether all is allowed then. */
  void request(String[] permissions, Consumer<Boolean> next) {
    if (allows(permissions)) {
      next.accept(true);
      return;
    }
    boolean isFirst = undecided.isEmpty();
    undecided.computeIfAbsent(permissions, none -> new ArrayList<>()).add(next);
    if (isFirst) window.requestPermissions(permissions, 0);
  }

  private boolean allows(String[] permissions) {
    for (String each : permissions) {
      if (window.checkSelfPermission(each) != PackageManager.PERMISSION_GRANTED) return false;
    }
    return true;
  }

  /** `answers` is empty when the user has chosen nothing. */
  void decided(int[] answers) {
    if (undecided.isEmpty()) return; // the phone has ended the app meanwhile
    String[] asked = undecided.keySet().iterator().next();
    List<Consumer<Boolean>> waiting = undecided.remove(asked);
    if (!undecided.isEmpty()) window.requestPermissions(undecided.keySet().iterator().next(), 0);
    boolean allowed = allows(asked);
    if (!allowed && answers.length > 0 && isRefusedForGood(asked)) offerSettings(asked);
    for (Consumer<Boolean> next : waiting) next.accept(allowed);
  }

  /** From now on the phone refuses without asking him. */
  private boolean isRefusedForGood(String[] permissions) {
    for (String each : permissions) if (window.shouldShowRequestPermissionRationale(each)) return false;
    return true;
  }

  private void offerSettings(String[] permissions) {
    if (permissions == SEE) return; // the page offers them itself
    String what = permissions == SAVE ? "存储" : Build.VERSION.SDK_INT < 31 ? "位置信息" : "附近的设备";
    new AlertDialog.Builder(window)
      .setMessage("没有“" + what + "”权限，" + (permissions == SAVE ? "不能保存文件" : "找不到蓝牙打印机") + "。请在设置中允许")
      .setNegativeButton("取消", null)
      .setPositiveButton("去设置", (dialog, button) -> openSettings())
      .show();
  }

  void openSettings() {
    Uri own = Uri.fromParts("package", window.getPackageName(), null);
    window.startActivity(new Intent(Settings.ACTION_APPLICATION_DETAILS_SETTINGS, own));
  }
}
